#pragma once

#include "sdk/Scripts/Items/PlayerItemsStorage.h"

// The offer to enlarge a storage, as the player sees it: how full it is, what the next level brings and
// costs, a video for one missing good, and the button that upgrades.
class StorageExtension {
public:
    int Current;
    int Max;
    int NextSize;
    // Empty when the storage can't grow.
    ItemList Price;
    // One of the first missing good, or none. Currency is never given for a video.
    SharedItem VideoReward;

    StorageExtension(PlayerItems* items, PlayerItems::Storage* storage);
    void Show() const;
    // Upgrades, or else offers the missing goods for gems; after buying them the player sees the offer again.
    void Upgrade() const;
    void ShowAgain() const;

private:
    Ref<PlayerItems> items;
    std::shared_ptr<PlayerItems::Storage> storage;
};
