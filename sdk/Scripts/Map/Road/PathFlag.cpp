#include "sdk/Scripts/Map/Road/PathFlag.h"

#include "sdk/Scripts/Map/Road/Path.h"

Ref<RoadNetwork> PathFlag::Road() const {
    return Path::Instance();
}
