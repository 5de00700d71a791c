#pragma once

#include <vector>

#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Tools/Expression.h"

// The town's order book. It also saves the wishes of townspeople, who aren't saved themselves: whoever comes
// after a load takes one of them up before anybody has a new one.
class Tasks : public TaskManagerBasic {
public:
    // Seconds between two wishes of the townspeople.
    Expression QuestWaitTime{"60 + L * 5"};

    void Fields(FieldVisitor& fields) override;
    QuestType GetQuestType() const override { return QuestType::Citizen; }
    EntityBase* GetTarget(const SharedQuest& order) const override;
    SharedQuest AddRequest(const TaskData* row) override;

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& section) override;

private:
    // As they were saved, until somebody takes them up.
    std::vector<SharedQuest> openWishes;
};
