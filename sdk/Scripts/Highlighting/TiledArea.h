#pragma once

#include "sdk/Scripts/Highlighting/TiledAreaBase.h"

class Area;

// Covers the land that is open, or what isn't yet.
class TiledArea : public TiledAreaBase {
public:
    bool InvertSelection = false;
    // Cells that are never covered, such as water.
    std::vector<Rect> Bare;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    void Recalculate(Area*, bool);
    Routine Gather();

    RoutineHandle gathering;
    bool _isInit = false;
};
