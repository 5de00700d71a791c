#include "game/Scripts/Mine/ToolLogic.h"

bool EntityMineSettings::ToolLogic::CanBePlaced(const SharedTile& tile) const {
    if (!tile) return false;
    bool isOpen = tile->Transparent();
    auto place = isOpen ? Tool::PlacementType::AtEmptySpace : Tool::PlacementType::AtBlocks;
    return Has(Settings->Placement, place) && (isOpen || tile->IsDestructable());
}

bool EntityMineSettings::ToolLogic::IsUseable(const SharedTile& tile) const {
    return EntityMine::GotBlock(GetTargets(tile->Owner, tile->X, tile->YLocal()));
}

bool EntityMineSettings::ToolLogic::Use(EntityMine* mine, int x, int y) {
    TileList targets = GetTargets(mine, x, y);
    if (!EntityMine::GotBlock(targets)) return false;
    OnToolUsed(this, mine->Get(x, y), targets);
    mine->Hit(Settings->Damage, targets);
    return true;
}

EntityMine::TileList ToolLogicSingle::GetTargets(const EntityMine* mine, int x, int y) const {
    SharedTile tile = mine->Get(x, y);
    return tile ? TileList{tile} : TileList{};
}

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
