#include "game/Scripts/Mine/ToolLogicSingle.h"

EntityMine::TileList ToolLogicSingle::GetTargets(const EntityMine* mine, int x, int y) const {
    SharedTile tile = mine->Get(x, y);
    return tile ? TileList{tile} : TileList{};
}
