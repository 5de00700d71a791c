#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

class EntityNPC;
class TaskData;
class TaskManagerBasic;

// Asks for orders of one generator to be fulfilled.
class QuestLogicCompleteTasks : public QuestLogicCounter {
public:
    const TaskData* Target = nullptr;
    int Count = 1;
    // Who was served comes back at once.
    bool IgnoreTimeouts = false;
    bool ShowProgress = true;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    int Required() const override { return Count; }

private:
    void CheckComplete(TaskManagerBasic*, SharedQuest order);
    // Whoever was served may have the next order already.
    void Refresh(EntityNPC* visitor, SharedQuest);
};
