#include "engine/base/ClassInfo.h"
#include "game/Effects/foam/Foam.h"
#include "game/Effects/foam/FoamController.h"
#include "game/Effects/foam/FoamLoadController.h"
#include "game/Effects/water/OceanLayer.h"
#include "game/Effects/water/ScrollingUVs.h"
#include "game/Folders.h"

void RegisterEffectClasses() {
    Classes::Add<Foam, Component>("Foam");
    Classes::Add<FoamController, Component>("FoamController");
    Classes::Add<FoamLoadController, Component>("FoamLoadController");
    Classes::Add<OceanLayer, Component>("OceanLayer");
    Classes::Add<ScrollingUVs, Component>("ScrollingUVs");
}

void InitEffectStatics() {}
