#pragma once

#include "game/Scripts/Mine/EntityMine.h"
#include "game/Scripts/Mine/ToolLogic.h"

// Strikes all around.
class ToolLogicBox : public EntityMineSettings::ToolLogic {
public:
    TileList GetTargets(const EntityMine* mine, int x, int y) const override;
};
