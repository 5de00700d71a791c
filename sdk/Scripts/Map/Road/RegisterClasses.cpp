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
    Classes::Add<RoadBase, Component>("RoadBase");
    Classes::Add<RoadNetwork, RoadBase>("RoadNetwork");
    Classes::Add<TheRoad, RoadNetwork>("TheRoad");
    Classes::Add<Path, RoadNetwork>("Path");
    Classes::Add<RoadFragment, RoadBase>("RoadFragment");
    Classes::Add<PathFragment, RoadBase>("PathFragment");
    Classes::Add<RoadFlagBase, Component>("RoadFlagBase");
    Classes::Add<RoadFlag, RoadFlagBase>("RoadFlag");
    Classes::Add<PathFlag, RoadFlagBase>("PathFlag");
    Classes::Add<RoadHighlight, Component>("RoadHighlight");
    Classes::Add<UIRoadEditInterface, WindowBase>("UIRoadEditInterface");
}

void InitRoadStatics() {}
