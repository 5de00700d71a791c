#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/Objective.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicOf.h"

// How many of something that the town's buildings drop at random.
class QuestLogicGetDrop_Objective : public Objective {
public:
    // For a town that is sure to drop one each time.
    float Koef = 30;

    void Fields(FieldVisitor& fields) override;
    // A coin as long as nothing was chosen.
    const SharedItem& Target();
    void Generate(const ItemData* item);
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    SharedItem target;
};

// Asks for finds, and takes them when its stage is over.
class QuestLogicGetDrop : public QuestLogicOf<QuestLogicGetDrop_Objective> {
public:
    struct ItemLevelInfo {
        const ItemData* Item = nullptr;
        int MinLevel = 0;

        void Fields(FieldVisitor& fields);
        bool CheckCondition() const;
    };

    // One of them is drawn.
    std::vector<ItemLevelInfo> PossibleItems;
    std::vector<ItemFloat> RewardPerItem;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    bool ShouldAbandon() override;
    std::string GetObjectivesCorrect() const override;
    ItemList GetBonusReward() override;

protected:
    void OnGenerate() override;
    void OnOwnerEnd() override;
    void OnStart() override;

private:
    void CheckItem(int itemId, int change, StatisticTag);
    bool CheckCondition() const;
};
