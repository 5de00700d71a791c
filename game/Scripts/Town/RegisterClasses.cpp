#include "game/Folders.h"
#include "game/Scripts/Town/Vehicles/Airplane.h"
#include "game/Scripts/Town/Vehicles/Boat.h"

void RegisterVehicleClasses() {
    Classes::Add<BezierPath, Component>("BezierPath");
    Classes::Add<Vehicle, Component>("Vehicle");
    Classes::Add<Airplane, Vehicle>("Airplane");
    Classes::Add<Boat, Vehicle>("Boat");
}

void InitVehicleStatics() {}
