#pragma once

#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"

class QuestData;

// An obstacle that can't be cleared away before the story has come to it.
class EntityQuestBlockedGarbage : public EntityGarbage {
public:
    // The number of its row; -1 is none.
    RowId<QuestData> QuestRequired = -1;

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    bool CanCollect() const override { return !BlockingQuest() && EntityGarbage::CanCollect(); }

private:
    // None when nothing is in the way.
    const QuestData* BlockingQuest() const;
    bool RefuseTap(bool isOwnTown);
};
