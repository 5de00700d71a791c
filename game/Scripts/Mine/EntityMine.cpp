#include "game/Scripts/Mine/EntityMine.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Mine/EntityMineOreItem.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// The player has them as soon as their row is back.
void GiveUnknown(const EntityMine::OreItem& ore) {
    Player::Current()->Items->AddItems(ore.Unknown.Items("r"), nullptr, StatisticTag::DROP,
                                       ProcessMethod::NoCheck);
}

}  // namespace

// ---- Life ----

const EntityMineSettings* EntityMine::Settings() const {
    if (!settings) {
        settings = EntityDataActual()->prefab->GetComponent<EntityMineSettings>();
        settings->OnValidate();
    }
    return settings;
}

void EntityMine::Init() {
    EntityRepairable::Init();
    ToolLogic::OnToolUsed.Add(this, &EntityMine::OnToolUsedProxy);
    Regenerate();
}

void EntityMine::OnViewEnable() {
    EntityRepairable::OnViewEnable();
    if (IsRepaired()) {
        WatchTools();
    } else {
        OnRepaired.Add(this, &EntityMine::PlayerOnRepaired);
    }
}

void EntityMine::OnViewDisable() {
    EntityRepairable::OnViewDisable();
    GetPlayer()->Items->ItemsUpdatedEvent.Remove(this, &EntityMine::ItemsChanged);
    OnRepaired.Remove(this, &EntityMine::PlayerOnRepaired);
}

void EntityMine::PlayerOnRepaired(EntityDatabase::IUnlockable*) {
    OnRepaired.Remove(this, &EntityMine::PlayerOnRepaired);
    WatchTools();
}

void EntityMine::WatchTools() {
    PlayAnimation(GotTools());
    GetPlayer()->Items->ItemsUpdatedEvent.Add(this, &EntityMine::ItemsChanged);
}

void EntityMine::PlayAnimation(bool enabled) {
    if (Anim) Anim->SetBool("IsEnabled", enabled);
}

void EntityMine::ItemsChanged(int id, int, StatisticTag) {
    bool isTool = Extensions::Contains(
        Settings()->Tools, [id](const EntityMineSettings::Tool& tool) { return tool.Item == id; });
    if (isTool) PlayAnimation(GotTools());
}

bool EntityMine::GotTools() const {
    return Extensions::Contains(Settings()->Tools, [this](const EntityMineSettings::Tool& tool) {
        return GetPlayer()->Items->ItemCount(tool.Item) > 0;
    });
}

// ---- What is where ----

EntityMine::SharedTile EntityMine::Get(const std::vector<TileList>& lines, int x, int y) {
    return Extensions::Get(lines, y, x);
}

bool EntityMine::GotHole(const TileList* line) const {
    if (!line) line = &Tiles.at(std::size_t(Settings()->FloorLevel - 1));
    return Extensions::Contains(
        *line, [](const SharedTile& tile) { return tile->IsVisible && tile->Transparent(); });
}

bool EntityMine::GotBlock(const TileList& tiles) {
    return Extensions::Contains(
        tiles, [](const SharedTile& tile) { return !tile->Transparent() && tile->IsDestructable(); });
}

// ---- New ground ----

template <class Type>
const Type* EntityMine::GetRandom(const std::vector<Type>& types) {
    float total = 0;
    for (const Type& type : types) total += type.Weight;
    float drawn = Random::Value() * total;
    float sum = 0;
    for (const Type& type : types) {
        sum += type.Weight;
        if (sum >= drawn) return &type;
    }
    return nullptr;
}

void EntityMine::Regenerate() {
    depth = 0;
    currentOreChance = Settings()->OreChance;
    Tiles.clear();
    for (int i = 0; i < Settings()->GridHeight; ++i) {
        Tiles.push_back(GenerateLine(i > 0 ? &Tiles.back() : nullptr));
    }
    UpdateMasks(0);
    for (int x = Settings()->GridWidth; x-- > 0;) SetVisible(x, 0);
    if (GotHole()) NextLine();
    CheckPassable();
}

EntityMine::TileList EntityMine::GenerateLine(const TileList* previous) {
    TileList line(std::size_t(Settings()->GridWidth));
    for (int x = Settings()->GridWidth; x-- > 0;) {
        auto tile = std::make_shared<Tile>(this);
        tile->X = x;
        tile->Y = depth;
        const auto* block = GetRandom(Settings()->TileTypes);
        tile->SetBlock(block, block->HP);
        tile->Expand = Random::Range(block->Expand.Left, block->Expand.Right + 1);
        line[std::size_t(x)] = tile;
    }
    std::vector<TileList> lines;
    if (previous) lines.push_back(*previous);
    lines.push_back(line);
    for (std::size_t y = 0; y < lines.size(); ++y) {
        for (int x = 0; x < Settings()->GridWidth; ++x) Expand(lines, x, int(y));
    }
    FixInpassibility(previous);
    FixInpassibility(&line);
    PlaceOres(line);
    ++depth;
    return line;
}

void EntityMine::Expand(const std::vector<TileList>& lines, int x, int y) {
    SharedTile source = Get(lines, x, y);
    if (source->Expand <= 0) return;
    _ExpandInternal(lines, *source, x - 1, y);
    _ExpandInternal(lines, *source, x + 1, y);
    _ExpandInternal(lines, *source, x, y + 1);
    _ExpandInternal(lines, *source, x, y - 1);
}

void EntityMine::_ExpandInternal(const std::vector<TileList>& lines, const Tile& source, int x, int y) {
    SharedTile target = Get(lines, x, y);
    if (!target || *target->Block == *source.Block || target->Expand > source.Expand) return;
    target->SetBlock(source.Block, source.HP);
    if (target->Ore && (target->Block->Transparent || !target->IsDestructable())) {
        target->Ore = nullptr;
        OreTaken();
    }
    const IntPair& reduction = source.Block->ExpandReduction;
    int left = source.Expand - Random::Range(reduction.Left, reduction.Right);
    target->Expand = std::max(0, left);
    if (left >= 1) Expand(lines, x, y);
}

// Somebody must get through: one block is changed, and open at once, as its HP stay below zero.
void EntityMine::FixInpassibility(const TileList* line) {
    if (!line || Extensions::Contains(*line, [](const SharedTile& tile) { return tile->IsDestructable(); }))
        return;
    Extensions::GetRandom(*line)->Block = &Settings()->TileTypes[0];
}

// Makes up for it: the next block that can hold an ore nearly always does.
void EntityMine::OreTaken() {
    currentOreChance = (1 - currentOreChance) * (1 - Settings()->OreChance);
}

void EntityMine::PlaceOres(const TileList& line) {
    for (const SharedTile& tile : line) {
        if (tile->Block->OreChanceMultiplier <= 0 || tile->HP < 0) {
            OreTaken();
        } else if (Random::Value() <= currentOreChance * tile->Block->OreChanceMultiplier) {
            tile->Ore = GetRandom(Settings()->OreTypes);
            currentOreChance = Settings()->OreChance;
        }
    }
}

void EntityMine::UpdateMasks(std::size_t fromLine) {
    for (std::size_t y = fromLine; y < Tiles.size(); ++y) {
        for (const SharedTile& tile : Tiles[y]) {
            tile->UpdateTileMask();
            tile->UpdateShadowMask();
        }
    }
}

// ---- A way down ----

void EntityMine::CheckPassable() {
    // Each opened block lies deeper than the one before.
    SharedTile lowest;
    for (int i = 0; i < Settings()->GridHeight && !FindWayDown(lowest); ++i) {
        const auto& passage = Settings()->TileTypes.at(1);
        lowest->SetBlock(&passage, passage.HP);
        lowest->Expand = 0;
        lowest->UpdateTileMask();
        lowest->UpdateTileMaskNeighbours();
    }
}

bool EntityMine::FindWayDown(SharedTile& lowest) const {
    lowest = nullptr;
    TileList open;
    std::vector<char> isFound(Tiles.size() * std::size_t(Settings()->GridWidth));
    auto find = [&](const SharedTile& tile) {
        if (tile && !std::exchange(isFound[std::size_t(tile->NodeInGridIndex())], true)) open.push_back(tile);
    };
    // Bombs also uncover what lies below the floor, where no tool can be put.
    for (int y = 0; y < Settings()->FloorLevel; ++y) {
        for (const SharedTile& tile : Tiles[std::size_t(y)]) {
            if (tile->IsVisible) find(tile);
        }
    }
    while (!open.empty()) {
        SharedTile tile = open.back();
        open.pop_back();
        int y = tile->YLocal();
        if (!tile->Transparent() && !tile->IsDestructable()) {
            if (!lowest || tile->Y > lowest->Y) lowest = tile;
            continue;
        }
        if (y == int(Tiles.size()) - 1) return true;
        for (const IntPair& side : Tile::Dir4) find(Get(tile->X + side.Left, y + side.Right));
    }
    return false;
}

// ---- What the player sees ----

void EntityMine::SetVisible(int x, int y) {
    TileList uncovered;
    _SetVisibleInternal(x, y, uncovered, true);
    if (uncovered.empty()) return;
    for (std::size_t i = uncovered.size(); i-- > 0;) uncovered[i]->UpdateShadowMaskNeighbours();
    OnTileVisibilityChanged(uncovered);
}

void EntityMine::_SetVisibleInternal(int x, int y, TileList& uncovered, bool includeStart) {
    SharedTile tile = Get(x, y);
    if (!tile || (tile->IsVisible && !includeStart)) return;
    uncovered.push_back(tile);
    tile->IsVisible = true;
    if (!tile->Transparent()) return;
    _SetVisibleInternal(x - 1, y, uncovered, false);
    _SetVisibleInternal(x + 1, y, uncovered, false);
    _SetVisibleInternal(x, y + 1, uncovered, false);
    _SetVisibleInternal(x, y - 1, uncovered, false);
}

// ---- Digging ----

void EntityMine::OnToolUsedProxy(ToolLogic* logic, SharedTile centre, const TileList& targets) {
    if (centre && centre->Owner == this) OnToolUsed(logic, centre, targets);
}

void EntityMine::Hit(int damage, const TileList& tiles) {
    if (!GotBlock(tiles)) return;
    for (const SharedTile& tile : tiles) {
        if (tile->Transparent() || !tile->IsDestructable()) continue;
        tile->HP = std::max(0, tile->HP - damage);
        if (!tile->Transparent()) continue;
        tile->UpdateTileMaskNeighbours();
        if (!tile->Ore) continue;
        auto ore = std::make_shared<OreItem>(*tile);
        tile->Ore = nullptr;
        Ores.push_back(ore);
        SortOres();
        OnOreMined(tile, ore);
    }
    for (const SharedTile& tile : tiles) SetVisible(tile->X, tile->YLocal());
    OnTilesModified(tiles);
    MoveOres();
    if (!GotHole()) return;
    NextLine();
    CheckPassable();
}

void EntityMine::NextLine() {
    do {
        AddLine();
    } while (GotHole());
}

void EntityMine::AddLine() {
    DropLeavingOres();
    std::rotate(Tiles.begin(), Tiles.begin() + 1, Tiles.end());
    std::size_t last = Tiles.size() - 1;
    Tiles[last] = GenerateLine(&Tiles[last - 1]);
    UpdateMasks(last - 2);
    for (int x = Settings()->GridWidth; x-- > 0;) {
        if (Tiles[last - 1][std::size_t(x)]->IsVisible) SetVisible(x, int(last) - 1);
    }
    OnLineAdded(Tiles[last], Depth());
    MoveOres();
}

// ---- Ores ----

void EntityMine::SortOres() {
    std::stable_sort(Ores.begin(), Ores.end(),
                     [](const SharedOre& left, const SharedOre& right) { return left->Y > right->Y; });
}

void EntityMine::MoveOres() {
    const std::vector<SharedOre> falling = Ores;
    for (const SharedOre& ore : falling) {
        int start = ore->Y;
        for (int row = ore->YLocal() + 1; row < Settings()->FloorLevel; ++row) {
            SharedTile tile = Get(ore->X, row);
            if (!tile) {
                std::string width =
                    row < int(Tiles.size()) ? std::to_string(Tiles[std::size_t(row)].size()) : "?";
                Log::Error("Tiles [" + std::to_string(ore->X) + ", " + std::to_string(row) +
                           "] is not in range of Tiles[" + width + ", " + std::to_string(Tiles.size()) + "]");
                continue;
            }
            if (!tile->Transparent()) break;
            bool isTaken = Extensions::Contains(
                Ores, [&](const SharedOre& other) { return other->X == tile->X && other->Y == tile->Y; });
            if (!isTaken) ore->Y = tile->Y;
        }
        if (ore->Y != start) OnOreMoved(ore, start);
    }
    SortOres();
}

bool EntityMine::GatherOre(SharedOre ore) {
    PlayerItems& items = *Player::Current()->Items;
    if (!items.CanAddItems(ore->Container, ProcessMethod::Reject, true)) return false;
    // Before anybody is told, or a handler that fails would leave it to be taken again.
    std::erase(Ores, ore);
    items.AddItems(ore->Container, ViewGameObject(), StatisticTag::DROP, ProcessMethod::Reject,
                   DisplayType::Hidden);
    GiveUnknown(*ore);
    float experience = 0;
    for (const SharedItem& stack : ore->Container) {
        if (stack->Data()) experience += stack->Data()->ExpOnUse * float(stack->Count);
    }
    if (int whole = RoundEven(experience); whole > 0) {
        items.AddItem(ItemDatabase::instance()->expId(), whole, nullptr, StatisticTag::DROP,
                      ProcessMethod::NoCheck);
    }
    OnOreGathered(ore);
    MoveOres();
    return true;
}

// The top line is about to go. What the player has no room for lands beside the mine.
void EntityMine::DropLeavingOres() {
    while (!Ores.empty() && Ores.back()->YLocal() <= 0) {
        SharedOre ore = Ores.back();
        if (GatherOre(ore)) continue;
        for (const SharedItem& stack : ore->Container) {
            Vector3 offset(Random::Range(-4.0f, 4.0f), 0, Random::Range(-4.0f, 4.0f));
            ItemObject::Create(stack, Map::FindOpenGround(ViewObjectWorldPosition() + offset));
        }
        GiveUnknown(*ore);
        std::erase(Ores, ore);
    }
}

// ---- Saving ----

JsonObject EntityMine::Serialize() {
    JsonObject record = EntityRepairable::Serialize();
    record.Set("c", currentOreChance);
    record.Set("o", _ISerializeableHelpers::Serialize(Ores));
    JsonArray tiles;
    for (const TileList& line : Tiles) {
        for (const SharedTile& tile : line) tiles.Add(tile->Serialize());
    }
    record.Set("t", tiles);
    return record;
}

void EntityMine::Deserialize(const JsonObject& record) {
    EntityRepairable::Deserialize(record);
    currentOreChance = JSONHelper::Get(record, "c", Settings()->OreChance);
    // The mine of a friend, or of another version, may be of another kind; then the fresh one stays.
    bool areTilesKept = ReadTiles(JSONHelper::Get<JsonArray>(record, "t"));
    ReadOres(JSONHelper::Get<JsonArray>(record, "o"), areTilesKept);
    UpdateMasks(0);
    CheckPassable();
}

bool EntityMine::ReadTiles(const JsonArray& records) {
    int width = Settings()->GridWidth;
    int height = Settings()->GridHeight;
    if (records.Count() != width * height) return false;
    std::vector<TileList> lines{std::size_t(height)};
    // Where the player can dig on.
    bool isSeen = false;
    for (int i = 0; i < records.Count(); ++i) {
        auto tile = std::make_shared<Tile>(this);
        tile->Deserialize(records[i].AsObject());
        int top = i > 0 ? lines[0][0]->Y : tile->Y;
        bool isDepthSane = top >= 0 && top < deepestRow;
        if (!tile->Block || !isDepthSane || tile->X != i % width || tile->Y != top + i / width) return false;
        if (tile->Transparent()) tile->Ore = nullptr;
        isSeen |= tile->IsVisible && i / width < Settings()->FloorLevel;
        lines[std::size_t(i / width)].push_back(tile);
    }
    if (!isSeen) return false;
    Tiles = lines;
    depth = Tiles[0][0]->Y + height;
    return true;
}

void EntityMine::ReadOres(const JsonArray& records, bool areTilesKept) {
    Ores.clear();
    int top = Local2Global(0);
    int floor = areTilesKept ? Local2Global(Settings()->FloorLevel - 1) : top;
    for (const LooseValue& value : records) {
        auto ore = std::make_shared<OreItem>(this);
        ore->Deserialize(value.AsObject());
        if (!ore->Ore) continue;
        ore->X = std::clamp(ore->X, 0, Settings()->GridWidth - 1);
        ore->Y = std::clamp(ore->Y, top, floor);
        Ores.push_back(ore);
    }
    SortOres();
}
