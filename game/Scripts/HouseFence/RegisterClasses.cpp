#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/HouseFence/FenceView.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"

void RegisterFenceClasses() {
    Classes::Add<FenceView, Component>();
    Classes::Add<HouseFenceBuilder, Component>();
}
