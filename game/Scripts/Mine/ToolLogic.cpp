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
