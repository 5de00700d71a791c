#include "sdk/Scripts/Road/RoadFlag.h"

#include "sdk/Scripts/Road/TheRoad.h"

Ref<RoadNetwork> RoadFlag::Road() const {
    return TheRoad::Instance();
}
