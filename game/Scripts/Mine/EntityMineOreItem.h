#pragma once

#include <string>

#include "game/Scripts/Mine/EntityMine.h"

// An ore out of its block.
class EntityMine::OreItem : public ISerializable<JsonObject> {
public:
    Ref<EntityMine> Owner;
    int X = 0;
    int Y = 0;
    const EntityMineSettings::OreType* Ore = nullptr;
    // What it gives.
    ItemList Container;
    UnknownRecords Unknown;

    explicit OreItem(EntityMine* owner) : Owner(owner) {}
    explicit OreItem(const Tile& tile);

    int YLocal() const { return Owner->Global2Local(Y); }
    JsonObject Serialize() override;
    // Leaves the ore none when the mine has no such type.
    void Deserialize(const JsonObject& record) override;
    std::string ToString() const;
};
