#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Quests/Steps/Objective.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicOf.h"

class EntityCollectable;

// How many obstacles are to be cleared away.
class QuestLogicClearGarbage_Objective : public Objective {
public:
    // Of all that can be cleared, unless it is the maximum itself.
    float Koef = 0;
    int MinAmount = 3;
    int MaxAmount = 100;
    bool UseKoef = true;
    // Any kind when there are none.
    std::vector<const EntityData*> Entities;

    int GarbageCount = 0;
    int Progress = 0;

    void Fields(FieldVisitor& fields) override;
    void OnGenerate() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};

// Asks for obstacles to be cleared away.
class QuestLogicClearGarbage : public QuestLogicOf<QuestLogicClearGarbage_Objective> {
public:
    std::vector<ItemFloat> RewardPerClick;

    void Fields(FieldVisitor& fields) override;
    int GetCost() const override { return Obj() ? 2 * Obj()->GarbageCount : 0; }
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    bool ShouldAbandon() override { return Obj()->GarbageCount < Obj()->MinAmount; }
    ItemList GetBonusReward() override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    void OnStart() override;

private:
    void OnRemoved(EntityCollectable* obstacle);
    bool IsWanted(const EntityBase* obstacle) const;
};
