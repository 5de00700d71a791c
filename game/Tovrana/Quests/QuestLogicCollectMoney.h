#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/Objective.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicOf.h"

// How much is to be earned: what the town's producers bring in so many rounds.
class ObjectiveMoney : public Objective {
public:
    float Koef = 1;

    int Required = 0;
    // How many producers that takes.
    int ClickCount = 0;
    int Progress = 0;

    void Fields(FieldVisitor& fields) override;
    void Generate(const ItemData* item);
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};

// Asks for money to be earned.
class QuestLogicCollectMoney : public QuestLogicOf<ObjectiveMoney> {
public:
    const ItemData* ItemType = nullptr;
    std::vector<ItemFloat> RewardPerClick;

    void Fields(FieldVisitor& fields) override;
    int GetCost() const override { return Obj() ? Obj()->ClickCount : -100; }
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    bool ShouldAbandon() override { return Obj()->ClickCount <= 0; }
    ItemList GetBonusReward() override;

protected:
    void OnGenerate() override;
    void OnEnd() override;
    void OnStart() override;

private:
    void CheckChanged(int itemId, int change, StatisticTag);
    bool CheckComplete();
};
