#pragma once

#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Tools/Expression.h"

// The town's order book.
class Tasks : public TaskManagerBasic {
public:
    // Seconds between two wishes of the townspeople.
    Expression QuestWaitTime{"60 + L * 5"};

    void Fields(FieldVisitor& fields) override;
    QuestType GetQuestType() const override { return QuestType::Citizen; }
    EntityBase* GetTarget(const SharedQuest& order) const override;
};
