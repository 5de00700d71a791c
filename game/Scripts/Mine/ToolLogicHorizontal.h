#pragma once

#include "game/Scripts/Mine/EntityMine.h"
#include "game/Scripts/Mine/ToolLogic.h"

// Strikes along the line, until something withstands it.
class ToolLogicHorizontal : public EntityMineSettings::ToolLogic {
public:
    TileList GetTargets(const EntityMine* mine, int x, int y) const override;
};
