#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Models/Board/EntityBoardView.h"
#include "game/Models/Board/Grifon.h"
#include "game/Models/BuildTent/Balloons/BalloonController.h"
#include "game/Models/BuildTent/Balloons/BallooonsController.h"
#include "game/Models/Caravan/Camelcade.h"
#include "game/Models/Caravan/Carriage.h"
#include "game/Models/HouseView.h"
#include "game/Models/NPCs/SkeletonHandle.h"
#include "game/Models/Port/BoatBoxes.h"
#include "game/Models/Port/BoatBubble.h"
#include "game/Models/Port/DeskController.h"
#include "game/Models/Port/DeskShipController.h"
#include "game/Models/Port/HeadingPicture.h"
#include "game/Models/Port/Snowcar.h"
#include "game/Models/RepairSign.h"
#include "game/Models/ZoneBorder/AreaBorder.h"
#include "game/Models/ZoneBorder/ZoneBorder.h"
#include "game/Models/ZoneBorder/ZoneTag.h"

void RegisterModelClasses() {
    Classes::Add<SkeletonHandle, Component>("SkeletonHandle");
    Classes::Add<EntityBoardView, Component>("EntityBoardView");
    Classes::Add<Grifon, Vehicle>("Grifon");
    Classes::Add<HouseView, Component>("HouseView");
    Classes::Add<BalloonController, Component>("BalloonController");
    Classes::Add<BallooonsController, Component>("BallooonsController");
    Classes::Add<AreaBorder, Component>("AreaBorder");
    Classes::Add<ZoneBorder, Component>("ZoneBorder");
    Classes::Add<ZoneTag, Component>("ZoneTag");
    Classes::Add<FlyingShip, Vehicle>("FlyingShip");
    Classes::Add<Snowcar, FlyingShip>("Snowcar");
    Classes::Add<DeskShipController, Component>("DeskShipController");
    Classes::Add<BoatBoxes, Component>("BoatBoxes");
    Classes::Add<BoatBubble, GUIItem>("BoatBubble");
    Classes::Add<DeskController, Component>("DeskController");
    Classes::Add<HeadingPicture, Component>("HeadingPicture");
    Classes::Add<Camelcade, Vehicle>("Camelcade");
    Classes::Add<Carriage, Component>("Carriage");
    Classes::Add<RepairSign, Component>("RepairSign");
}

void InitModelStatics() {}
