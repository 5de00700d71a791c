#pragma once

#include "sdk/Scripts/Highlighting/TiledGrid.h"

class Area;

// Covers the land that is open, or what isn't yet.
class TiledArea : public TiledGrid {
public:
    bool InvertSelection = false;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;

private:
    // Areas are settled one after another.
    void Recalculate(Area*, bool) { isChanged = true; }

    bool isChanged = false;
    bool _isInit = false;
};
