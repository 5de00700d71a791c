#include "game/Scripts/Mine/ToolLogicHorizontal.h"

#include "game/Scripts/Mine/EntityMineTile.h"

EntityMine::TileList ToolLogicHorizontal::GetTargets(const EntityMine* mine, int x, int y) const {
    TileList targets;
    if (SharedTile centre = mine->Get(x, y); centre && StrikesCentre()) targets.push_back(centre);
    for (int step : {1, -1}) {
        for (int column = x + step;; column += step) {
            SharedTile tile = mine->Get(column, y);
            if (!tile || !tile->IsDestructable()) break;
            targets.push_back(tile);
            if (tile->HP > Settings->Damage) break;
        }
    }
    return targets;
}
