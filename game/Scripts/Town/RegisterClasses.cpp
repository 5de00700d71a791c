#include "game/Folders.h"
#include "game/Scripts/Town/Vehicles/Airplane.h"
#include "game/Scripts/Town/Vehicles/Boat.h"

void RegisterVehicleClasses() {
    Classes::Add<BezierPath, Component>();
    Classes::Add<Vehicle, Component>();
    Classes::Add<Airplane, Vehicle>();
    Classes::Add<Boat, Vehicle>();
}
