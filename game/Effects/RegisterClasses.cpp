#include "engine/base/ClassInfo.h"
#include "game/Effects/foam/Foam.h"
#include "game/Effects/foam/FoamController.h"
#include "game/Effects/foam/FoamLoadController.h"
#include "game/Effects/water/OceanLayer.h"
#include "game/Effects/water/ScrollingUVs.h"
#include "game/Folders.h"

void RegisterEffectClasses() {
    Classes::Add<Foam, Component>();
    Classes::Add<FoamController, Component>();
    Classes::Add<FoamLoadController, Component>();
    Classes::Add<OceanLayer, Component>();
    Classes::Add<ScrollingUVs, Component>();
}
