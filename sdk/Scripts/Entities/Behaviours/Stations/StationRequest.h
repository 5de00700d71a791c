#pragma once

#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

// One thing that a port or caravan station asks for, and what it pays.
class StationRequest : public ISerializable<JsonObject> {
public:
    // None when the order asks for nothing.
    SharedItem Item;
    bool IsComplete = false;
    int ExpReward = 0;
    // All else that it pays.
    ItemList Rewards;
    SharedQuest BaseQuest;
    UnknownRecords Unknown;

    StationRequest() = default;
    explicit StationRequest(const SharedQuest& order);

    // Nobody can deliver it.
    bool IsUnfilled() const { return !Item || Item->id() < 0; }
    // The reward that stands for all: the first one that is preferred, or else the first. May be none.
    template <class Test>
    SharedItem ShownReward(Test isPreferred) const {
        for (const SharedItem& reward : Rewards) {
            if (isPreferred(reward->Category())) return reward;
        }
        return Rewards.empty() ? nullptr : Rewards.front();
    }

    // All but the experience, and also goods whose row is missing.
    ItemList Pay() const;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};
using SharedRequest = std::shared_ptr<StationRequest>;
