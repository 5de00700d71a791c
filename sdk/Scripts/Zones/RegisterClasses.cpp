#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Zones/AreaInfoByOrder.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void RegisterZonesClasses() {
    Classes::Add<Area, Component>();
    Classes::Add<AreaInfoController, Component>();
    Classes::Add<AreaManager, AreaInfoController>();
    Classes::Add<AreaInfoByOrder, AreaInfoController>();
}

void InitZonesStatics() {
    Area::InitStatics();
}
