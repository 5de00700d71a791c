#include "game/Folders.h"

void RegisterVehicleClasses() {}

void InitVehicleStatics() {}
