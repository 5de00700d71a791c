#pragma once

#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tools/Expression.h"

class ComponentJobQueueData;
class ItemCraftData;
class ItemData;
class TaskData;

// The player gathers joy for the tree. When it is full, a tap opens the presents under it. Decorations are
// its recipes: each is used up, gives joy and lets the tree grow.
class EntityChristmasTree : public EntityBase {
public:
    // By the player's level.
    Expression joyNeeded{"45 + L * L * 5"};
    // The id of what counts as joy.
    RowId<ItemData> joyItem;
    // The id of the row whose orders pay the presents.
    RowId<TaskData> joyGenerator;
    const ItemData* JoyItem = nullptr;

    // The last joy that was missing has come.
    Event<> OnRewardReady;
    // Around the change of the player's items.
    Event<> OnBeforeRewardCollected;
    Event<> OnRewardCollected;
    Event<> OnRequrementsUpdated;
    Event<const ItemCraftData*> OnDecorationUsed;

    // Stays the same until the presents are opened; 0 is not known yet.
    int JoyNeeded = 0;
    // What all decorations gave together.
    int TreeLevel = 0;
    Ref<ComponentJobQueueData> jobs;

    int JoyCurrent() const;
    bool RewardReady() const { return JoyNeeded > 0 && JoyCurrent() >= JoyNeeded; }
    float CompletePercentage() const { return JoyNeeded > 0 ? float(JoyCurrent()) / float(JoyNeeded) : 0; }
    const TaskData* JoyGenerator() const;

    // False when joy is missing, or the storage has no room.
    bool TryTakeReward();
    bool UseDecoration(int itemId);
    void UpdateJoyReward();

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void Start() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    void OnItemsChanged(int id, int change, StatisticTag);
    void ShowWhenReady();
    bool Clicked();
};
