#pragma once

#include "sdk/Scripts/Map/Road/RoadBase.h"

// A single cell that looks like the road, for what the player drags out of the shop.
class RoadFragment : public RoadBase {
public:
    void OnWake() override;
};
