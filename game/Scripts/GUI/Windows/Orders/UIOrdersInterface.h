#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class Button;
class EntityBoard;
class GUIList;
class UIOrderDetailPanel;
class UIQuestProgressBar;

// The orders of a board: a list of them, and beside it what the chosen one asks for and pays, or how long its
// place still waits for a new one.
class UIOrdersInterface : public WindowBase {
public:
    // The list is complete.
    inline static Static<Event<>> OnAllItemsLoad;

    Ref<Button> closeButton;
    Ref<GUIList> orderList;
    Ref<UIQuestProgressBar> timerPanel;
    Ref<UIOrderDetailPanel> detailPanel;

    static Ref<UIOrdersInterface> Instance() { return current; }
    // The board that is shown, or was shown last.
    static EntityBoard* questManager() { return board; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;

    void SelectOrder(int index);
    void SelectOrder(const SharedQuest& order);
    // Shows the list anew, with this order chosen.
    void Refresh(const SharedQuest& order);
    // The one that the player can fulfil, or else the first that is open.
    int CurrentOrder() const;
    int Selected() const { return selected; }

protected:
    bool TryOpen() override;
    void OnOpen() override;
    void OnClose() override;
    void OnAnimatorFinish() override;

private:
    static const std::vector<SharedQuest>& questList();
    static int IndexOf(const SharedQuest& order);
    void ShowList(int index);
    Routine LoadList(int index);
    void OnGenerateTasks(EntityBoard*);
    void OnQuestComplete(EntityBoard*, SharedQuest) { Close(); }

    inline static ::Instance<UIOrdersInterface> current;
    inline static Static<Ref<EntityBoard>> board;
    int selected = -1;
    // Its place may have got a new one.
    SharedQuest selectedOrder;
};
