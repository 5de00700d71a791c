#include "game/Scripts/Mine/ToolLogicBox.h"

EntityMine::TileList ToolLogicBox::GetTargets(const EntityMine* mine, int x, int y) const {
    TileList targets;
    for (int row = y - 1; row <= y + 1; ++row) {
        for (int column = x - 1; column <= x + 1; ++column) {
            bool isCentre = row == y && column == x;
            SharedTile tile = mine->Get(column, row);
            if (tile && (!isCentre || StrikesCentre())) targets.push_back(tile);
        }
    }
    return targets;
}
