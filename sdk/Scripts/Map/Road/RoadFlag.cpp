#include "sdk/Scripts/Map/Road/RoadFlag.h"

#include "sdk/Scripts/Map/Road/TheRoad.h"

Ref<RoadNetwork> RoadFlag::Road() const {
    return TheRoad::Instance();
}
