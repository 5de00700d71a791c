#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Highlighting/TiledGrid.h"

// The outline of the area that the player has chosen.
class AreaHighlight : public TiledGrid {
public:
    static AreaHighlight* instance() { return current; }
    void OnWake() override;
    void ShowHighlight(const Nodes& nodes) { ApplySoft(nodes); }
    void HideHighlight() { ApplySoft({}); }

private:
    inline static Instance<AreaHighlight> current;
};
