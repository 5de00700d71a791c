#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/User/PlayerStored.h"

// A small present that waits for the player in each friend's town once a day.
class FriendReward : public PlayerStored {
public:
    struct ItemPack {
        ItemList Rewards;
        void Fields(FieldVisitor& fields);
    };

    // What lies in a friend's town, with a FriendPresent.
    Ref<SceneObject> RewardTemplate;
    // One of them is given.
    std::vector<ItemPack> Packs;
    // How many coins all friends together give in a day. L is the level of the town that is shown.
    Expression CoinLimit{"50 + L * 25"};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    bool CanSave() const override { return true; }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& section) override;

    // Of the friend with this id, today.
    bool CanCollectReward(const std::string& id) const;
    // Gives the present of the town that is shown.
    void Collect();

private:
    // Forgets what was taken on another day.
    void BeginDay();
    void Place();
    void Remove(::Player*);

    // Of one day: coins given, and whose presents were taken.
    std::int64_t day = 0;
    int coinCollected = 0;
    std::vector<std::string> collectInfo;
    // The present in the town that is shown.
    Ref<SceneObject> existing;
};
