#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Quests/Steps/Objective.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicOf.h"

// How many people are to live in the town.
class QuestLogicIncreasePopulation_Objective : public Objective {
public:
    // Of those for whom there is still room.
    float Koef = 0.2f;

    int TargetPopulation = 50;
    int StartPopulation = 0;

    void Fields(FieldVisitor& fields) override;
    void OnGenerate() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};

// Asks for more people.
class QuestLogicIncreasePopulation : public QuestLogicOf<QuestLogicIncreasePopulation_Objective> {
public:
    // A town that can take fewer has no use for the quest.
    int AbandonTreshold = 10;
    std::vector<ItemFloat> RewardPerMan;

    void Fields(FieldVisitor& fields) override;
    int GetCost() const override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    bool ShouldAbandon() override { return GetCost() < AbandonTreshold; }
    ItemList GetBonusReward() override;

protected:
    void OnOwnerEnd() override;
    void OnStart() override;

private:
    void Check();
};
