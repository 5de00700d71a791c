#include "sdk/Scripts/Road/PathFlag.h"

#include "sdk/Scripts/Road/Path.h"

Ref<RoadNetwork> PathFlag::Road() const {
    return Path::Instance();
}
