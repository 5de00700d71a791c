#pragma once

#include "game/Scripts/Mine/EntityMineTile.h"

// Where a tool may be put, and what it strikes there.
class EntityMineSettings::ToolLogic : public Object {
public:
    using SharedTile = EntityMine::SharedTile;
    using TileList = EntityMine::TileList;

    // Any tool on any mine: the tile that was aimed at, and all that are struck.
    inline static Static<Event<ToolLogic*, SharedTile, const TileList&>> OnToolUsed;

    const Tool* Settings = nullptr;

    bool CanBePlaced(const SharedTile& tile) const;
    bool CanBePlaced(const EntityMine* mine, int x, int y) const { return CanBePlaced(mine->Get(x, y)); }
    // Whether there is anything to strike.
    bool IsUseable(const SharedTile& tile) const;
    bool Use(EntityMine* mine, int x, int y);
    bool Use(const SharedTile& tile) { return Use(tile->Owner, tile->X, tile->YLocal()); }
    virtual TileList GetTargets(const EntityMine* mine, int x, int y) const = 0;

protected:
    bool StrikesCentre() const { return Has(Settings->Placement, Tool::PlacementType::AtBlocks); }
};
