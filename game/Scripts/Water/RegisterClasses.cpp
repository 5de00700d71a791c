#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/Water/ShoreCreator.h"

void RegisterWaterClasses() {
    Classes::Add<ShoreCreator, ContentTool>();
}
