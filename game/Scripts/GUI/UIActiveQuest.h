#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"

class GUIList;
class Player;
class QuestActionsOrder;
class QuestData;
class WindowBase;

// The column of buttons for the quests that run. It gives way to windows, and to other people's towns.
class UIActiveQuest : public Component {
public:
    // Of UiActiveQuestButtons.
    Ref<GUIList> questGuiList;

    static Ref<UIActiveQuest> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    GUIList* QuestGuiList() const { return questGuiList; }
    // Shows a button for each running quest that has one.
    void Reset(QuestActionsOrder* order = nullptr);
    static void ResetList();
    // The player has looked at it.
    void RemoveFromNew(const QuestData* quest) { std::erase(newtList, quest); }

private:
    void Release();
    void SetVisible(bool isVisible);
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    void OnAfterLoaded(Player* player, bool isFirstLoad);
    void OnActiveChanged(Player* player);
    void OnWindowOpened(WindowBase* window);
    void OnWindowClosed(WindowBase* window);
    void OnQuestBegin(QuestActionsOrder* order);
    void OnQuestComplete(QuestActionsOrder* order);

    inline static Instance<UIActiveQuest> current;
    // Begun since the town was loaded, and not looked at yet.
    std::vector<const QuestData*> newtList;
    double loadTime = 0;
};
