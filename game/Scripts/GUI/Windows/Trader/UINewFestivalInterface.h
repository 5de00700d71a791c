#pragma once

#include <vector>

#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class GroupLayoutPool;
class GUIList;
class Label;
class Sprite;

// Where the player buys from the trader, and gives him goods to sell.
class UINewFestivalInterface : public WindowBase {
public:
    enum class Mode { Buy, Sell };

    Ref<Label> title;
    Ref<Label> header;
    Ref<Label> bottomMessage;
    Ref<Label> bottomSubmessage;
    Ref<Label> buttonText;
    // Gems that the button asks for, in a panel of their own.
    Ref<Label> buttonIconCount;
    Ref<SceneObject> buttonItemPanel;
    Ref<Button> actionButton;
    Ref<Button> closeButton;
    Ref<GUIList> itemList;
    Ref<GroupLayoutPool> tabs;
    // By mode.
    std::vector<const Sprite*> tabImages;

    Ref<EntityTrader> Trader;

    static Ref<UINewFestivalInterface> Instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    using WindowBase::Open;
    // While the trader is away, it shows how long he still is.
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;
    void Refresh();
    void DoAction();

    // ---- What shall be sold, by place. It stays when the window closes. ----
    // An empty stack makes the place empty.
    void AddItem(const SharedItem& item, int index);
    void RemoveItem(int index);
    ItemList exportItemList() const;
    // In all places but the one with the excepted stack.
    int ItemInListCount(const ItemData* row, const SharedItem& except) const;
    int ItemInListCount(int position, const SharedItem& item) const;
    bool IsOneInList(const SharedItem& item) const;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void ShowTrip();
    void ShowTabs();
    void OnTabClicked(int tab);
    void ItemUpdate(int id, int change, StatisticTag tag);
    void RefreshBuy();
    void RefreshSell();
    void ShowTexts(const char* titleTag, const char* headerTag, const char* messageTag,
                   const char* buttonTag);
    void FitToHolding(int place);
    void ShowGems(float secondsLeft, int gems);
    Routine CountDownToRestock(int hour);
    Routine CountDownTrip(std::int64_t end);

    inline static ::Instance<UINewFestivalInterface> current;
    Mode mode = Mode::Buy;
    ItemList exportItemArray;
};
