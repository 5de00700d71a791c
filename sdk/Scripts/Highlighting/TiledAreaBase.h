#pragma once

#include "sdk/Scripts/Highlighting/TiledGrid.h"

// Lies over the whole ground of the town.
class TiledAreaBase : public TiledGrid {
public:
    void OnWake() override;

private:
    void UpdateGrid();
};
