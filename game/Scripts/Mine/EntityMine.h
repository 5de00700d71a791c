#pragma once

#include <memory>
#include <vector>

#include "game/Scripts/Mine/EntityMineSettings.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"

// A mine that the player digs line by line, once it is repaired. Its grid is a window on an endless shaft:
// when somebody breaks through the floor line, the top line goes and a new one comes below. It never draws
// anything, its window follows the events.
class EntityMine : public EntityRepairable {
public:
    class Tile;
    class OreItem;
    using SharedTile = std::shared_ptr<Tile>;
    using SharedOre = std::shared_ptr<OreItem>;
    using TileList = std::vector<SharedTile>;
    using ToolLogic = EntityMineSettings::ToolLogic;

    // The new line, and the depth that the player sees now.
    Event<const TileList&, int> OnLineAdded;
    Event<const TileList&> OnTilesModified;
    Event<const TileList&> OnTileVisibilityChanged;
    Event<SharedTile, SharedOre> OnOreMined;
    Event<SharedOre> OnOreGathered;
    // With the row that it fell from.
    Event<SharedOre, int> OnOreMoved;
    // Before anything changes: the tile that was aimed at, and all that are struck.
    Event<ToolLogic*, SharedTile, const TileList&> OnToolUsed;

    // Those that lie loose, deepest first.
    std::vector<SharedOre> Ores;
    // The shallowest line first.
    std::vector<TileList> Tiles;

    const EntityMineSettings* Settings() const;
    // What the player sees of it.
    int Depth() const { return depth + Settings()->FloorLevel - int(Tiles.size()); }

    void Init() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    // ---- Rows: tiles and ores count theirs from the surface, the grid from its top line ----
    int Global2Local(int y) const { return y + int(Tiles.size()) - depth; }
    int Local2Global(int y) const { return y + depth - int(Tiles.size()); }
    SharedTile Get(int x, int y) const { return Get(Tiles, x, y); }
    static SharedTile Get(const std::vector<TileList>& lines, int x, int y);

    // Whether somebody can fall through the line; without one the floor line is meant.
    bool GotHole(const TileList* line = nullptr) const;
    // Whether there is anything to strike.
    static bool GotBlock(const TileList& tiles);
    bool GotTools() const;

    // ---- Digging ----
    void Hit(int damage, const TileList& tiles);
    // False when the player has no room for it.
    bool GatherOre(SharedOre ore);
    void SetVisible(int x, int y);
    void MoveOres();
    void SortOres();
    // Goes down until the floor holds.
    void NextLine();

    // ---- New ground ----
    void Regenerate();
    TileList GenerateLine(const TileList* previous);
    // Opens blocks until a way leads down from what the player can reach.
    void CheckPassable();

private:
    template <class Type>
    static const Type* GetRandom(const std::vector<Type>& types);
    void Expand(const std::vector<TileList>& lines, int x, int y);
    void _ExpandInternal(const std::vector<TileList>& lines, const Tile& source, int x, int y);
    void FixInpassibility(const TileList* line);
    void OreTaken();
    void PlaceOres(const TileList& line);
    // False with the deepest block that is in the way.
    bool FindWayDown(SharedTile& lowest) const;

    void AddLine();
    void DropLeavingOres();
    void _SetVisibleInternal(int x, int y, TileList& uncovered, bool includeStart);
    void UpdateMasks(std::size_t fromLine);

    bool ReadTiles(const JsonArray& records);
    void ReadOres(const JsonArray& records, bool areTilesKept);

    void OnToolUsedProxy(ToolLogic* logic, SharedTile centre, const TileList& targets);
    // It is at work as long as the player has tools for it.
    void WatchTools();
    void PlayAnimation(bool enabled);
    void ItemsChanged(int id, int count, StatisticTag tag);
    void PlayerOnRepaired(EntityDatabase::IUnlockable* unlockable);

    // Nobody digs that far; records that claim it are damaged.
    static constexpr int deepestRow = 1'000'000'000;

    mutable Ref<EntityMineSettings> settings;
    int depth = 0;
    float currentOreChance = 0;
};
