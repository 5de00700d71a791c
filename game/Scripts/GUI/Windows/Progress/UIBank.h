#pragma once

#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Enumerations.h"

class Button;
class GUIList;
class Label;
class Sprite;
class VirtualGood;

// Coins and gems for money.
class UIBank : public WindowBase {
public:
    static constexpr const char* coinLocaleKey = "buy_coin";
    static constexpr const char* gemLocaleKey = "buy_gem";
    static constexpr const char* goodsLocaleKey = "buy_goods";

    // What the player wanted when the bank opened.
    inline static Static<StatisticTag> statisticTag;

    Ref<Button> closeButton;
    // With an animator each, as the chosen one looks different.
    Ref<Button> coinTabButton;
    Ref<Button> gemTabButton;
    Ref<GUIList> coinsItems;
    Ref<GUIList> gemsItems;
    Ref<Label> titleText;
    // For devices without a store.
    Ref<SceneObject> noStore;
    // Of coins and of gems.
    std::vector<const Sprite*> typeSprite;
    // One for each bundle of the page.
    std::vector<const Sprite*> coinImageSprites;
    std::vector<const Sprite*> gemImageSprites;
    // By bankPromoIcons.
    std::vector<Ref<SceneObject>> badges;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // Of that currency; another item leaves the page as it was.
    static void ShowPage(int itemId, StatisticTag tag);
    void ShowCoinItems() { ShowItems(false); }
    void ShowGemItems() { ShowItems(true); }

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void ShowItems(bool areGems);
    void LoadItems(GUIList* list, const std::string& page);
    Routine Fill(Ref<GUIList> list, std::vector<Ref<VirtualGood>> goods);

    inline static Instance<UIBank> instance;

    bool isGemPage = false;
    RoutineHandle filling;
};
