#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Zones/AreaInfoByOrder.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void RegisterZonesClasses() {
    Classes::Add<Area, Component>("Area");
    Classes::Add<AreaInfoController, Component>("AreaInfoController");
    Classes::Add<AreaManager, AreaInfoController>("AreaManager");
    Classes::Add<AreaInfoByOrder, AreaInfoController>("AreaInfoByOrder");
}

void InitZonesStatics() {
    Area::InitStatics();
}
