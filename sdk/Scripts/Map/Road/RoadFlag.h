#pragma once

#include "sdk/Scripts/Map/Road/RoadFlagBase.h"

class RoadNetwork;

class RoadFlag : public RoadFlagBase {
protected:
    Ref<RoadNetwork> Road() const override;
};
