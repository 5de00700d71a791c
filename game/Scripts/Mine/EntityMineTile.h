#pragma once

#include <array>
#include <string>

#include "game/Scripts/Mine/EntityMine.h"

class EntityMine::Tile : public ISerializable<JsonObject> {
public:
    // Up, right, down, left.
    static const std::array<IntPair, 4> Dir4;
    // Left, up-left and so on, clockwise.
    static const std::array<IntPair, 8> Dir8;

    Ref<EntityMine> Owner;
    int X = 0;
    int Y = 0;
    const EntityMineSettings::BlockType* Block = nullptr;
    // Hidden in the block.
    const EntityMineSettings::OreType* Ore = nullptr;
    bool IsVisible = false;
    int HP = 0;
    // How far it still spreads.
    int Expand = 0;

    explicit Tile(EntityMine* owner) : Owner(owner) {}

    // Open space: it is seen through, and ores fall through it.
    bool Transparent() const { return HP > 0 || !IsDestructable() ? Block->Transparent : true; }
    bool IsDestructable() const { return Block->IsDestructable(); }
    int YLocal() const { return Owner->Global2Local(Y); }
    int NodeInGridIndex() const { return X + Owner->Settings()->GridWidth * YLocal(); }
    void SetBlock(const EntityMineSettings::BlockType* block, int hp);

    // A bit for each of Dir4 in which the same goes on.
    int Mask() const { return mask; }
    void UpdateTileMask();
    void UpdateTileMaskNeighbours();
    // A bit for each of Dir8 that lies in the dark.
    int ShadowMask() const { return shadowMask; }
    void UpdateShadowMask();
    void UpdateShadowMaskNeighbours();

    JsonObject Serialize() override;
    // Leaves the block none when the mine has no such type.
    void Deserialize(const JsonObject& record) override;
    std::string ToString() const;

private:
    bool CheckConnection(const SharedTile& other) const;
    static bool CheckShadow(const SharedTile& tile) { return !tile || !tile->IsVisible; }
    SharedTile Neighbour(const IntPair& direction) const;

    int mask = 0;
    int shadowMask = 0;
};
