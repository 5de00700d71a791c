#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Models/Board/EntityBoardView.h"
#include "game/Models/Board/Grifon.h"
#include "game/Models/HouseView.h"
#include "game/Models/NPCs/SkeletonHandle.h"
#include "game/Models/ZoneBorder/AreaBorder.h"
#include "game/Models/ZoneBorder/ZoneBorder.h"
#include "game/Models/ZoneBorder/ZoneTag.h"

void RegisterModelClasses() {
    Classes::Add<SkeletonHandle, Component>("SkeletonHandle");
    Classes::Add<EntityBoardView, Component>("EntityBoardView");
    Classes::Add<Grifon, Vehicle>("Grifon");
    Classes::Add<HouseView, Component>("HouseView");
    Classes::Add<AreaBorder, Component>("AreaBorder");
    Classes::Add<ZoneBorder, Component>("ZoneBorder");
    Classes::Add<ZoneTag, Component>("ZoneTag");
}

void InitModelStatics() {}
