#pragma once

#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class QuestsInterface;
class WindowBase;

// Puts the reward of the quest's stage into the quest window, and goes on when the player has it and the
// screen is calm again.
class QuestActionPutReward : public TutorialAction {
public:
    QuestActions::AutoCollectMode CollectMode = QuestActions::AutoCollectMode::Manual;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    // False as long as there is something left to do, or no room.
    bool TryComplete();
    void CheckProgress(QuestActions* stage, QuestLogic* step);
    void OnQuestClosed();
    void Waiting(const QuestData* claimed, ItemList items);
    void CheckAnim(int itemId);
    void GuiManagerOnOnWindowClosed(WindowBase*);
    void WaitForCalm();
    Routine CompleteTimout();

    Ref<QuestActions> quest;
    // It was opened on the quest, and pays as it closes.
    Ref<QuestsInterface> window;
    // Stars are on their way to the level's bar.
    bool gotExp = false;
};
