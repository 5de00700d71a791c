#include "game/Scripts/Mine/EntityMineTile.h"

#include <algorithm>

namespace {

void SetBit(int& mask, std::size_t bit, bool value) {
    mask = value ? mask | 1 << bit : mask & ~(1 << bit);
}

}  // namespace

const std::array<IntPair, 4> EntityMine::Tile::Dir4{IntPair{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
const std::array<IntPair, 8> EntityMine::Tile::Dir8{IntPair{-1, 0}, {-1, -1}, {0, -1}, {1, -1},
                                                    {1, 0},         {1, 1},   {0, 1},  {-1, 1}};

void EntityMine::Tile::SetBlock(const EntityMineSettings::BlockType* block, int hp) {
    Block = block;
    HP = hp;
}

EntityMine::SharedTile EntityMine::Tile::Neighbour(const IntPair& direction) const {
    return Owner->Get(X + direction.Left, YLocal() + direction.Right);
}

bool EntityMine::Tile::CheckConnection(const SharedTile& other) const {
    return other && *other->Block == *Block && other->Transparent() == Transparent();
}

void EntityMine::Tile::UpdateTileMask() {
    for (std::size_t i = 0; i < Dir4.size(); ++i) SetBit(mask, i, CheckConnection(Neighbour(Dir4[i])));
}

void EntityMine::Tile::UpdateTileMaskNeighbours() {
    for (std::size_t i = 0; i < Dir4.size(); ++i) {
        SharedTile neighbour = Neighbour(Dir4[i]);
        if (neighbour) SetBit(neighbour->mask, (i + 2) % 4, CheckConnection(neighbour));
    }
}

void EntityMine::Tile::UpdateShadowMask() {
    for (std::size_t i = 0; i < Dir8.size(); ++i) SetBit(shadowMask, i, CheckShadow(Neighbour(Dir8[i])));
}

void EntityMine::Tile::UpdateShadowMaskNeighbours() {
    for (std::size_t i = 0; i < Dir8.size(); ++i) {
        if (SharedTile neighbour = Neighbour(Dir8[i])) SetBit(neighbour->shadowMask, (i + 4) % 8, !IsVisible);
    }
}

JsonObject EntityMine::Tile::Serialize() {
    JsonObject record{{"x", X}, {"y", Y}, {"b", Block->id}};
    if (Ore) record.Set("o", Ore->id);
    if (HP != Block->HP) record.Set("h", HP);
    if (IsVisible) record.Set("v", true);
    if (Expand > 0) record.Set("e", Expand);
    return record;
}

void EntityMine::Tile::Deserialize(const JsonObject& record) {
    X = JSONHelper::Get(record, "x", 0);
    Y = JSONHelper::Get(record, "y", 0);
    Block = Owner->Settings()->FindBlock(JSONHelper::Get(record, "b", 0));
    if (!Block) return;
    Ore = Owner->Settings()->FindOre(JSONHelper::Get(record, "o", -1));
    HP = std::min(Block->HP, JSONHelper::Get(record, "h", Block->HP));
    IsVisible = JSONHelper::Get(record, "v", false);
    Expand = JSONHelper::Get(record, "e", 0);
}

std::string EntityMine::Tile::ToString() const {
    return Block->Name + " [" + std::to_string(X) + ", " + std::to_string(Y) + "]";
}
