#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/PathFlag.h"
#include "sdk/Scripts/Map/Road/PathFragment.h"
#include "sdk/Scripts/Map/Road/RoadFlag.h"
#include "sdk/Scripts/Map/Road/RoadFragment.h"
#include "sdk/Scripts/Map/Road/RoadHighlight.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Map/Road/UIRoadEditInterface.h"

void RegisterRoadClasses() {
    Classes::Add<RoadBase, Component>();
    Classes::Add<RoadNetwork, RoadBase>();
    Classes::Add<TheRoad, RoadNetwork>();
    Classes::Add<Path, RoadNetwork>();
    Classes::Add<RoadFragment, RoadBase>();
    Classes::Add<PathFragment, RoadBase>();
    Classes::Add<RoadFlagBase, Component>();
    Classes::Add<RoadFlag, RoadFlagBase>();
    Classes::Add<PathFlag, RoadFlagBase>();
    Classes::Add<RoadHighlight, Component>();
    Classes::Add<UIRoadEditInterface, WindowBase>();
}
