#pragma once

#include "sdk/Scripts/Map/Road/RoadBase.h"

// A single cell that looks like the footpath.
class PathFragment : public RoadBase {
public:
    void OnWake() override;
};
