#include "sdk/Folders.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObjectSettings.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathSeeker.h"
#include "sdk/Scripts/WakeOrder.h"

void RegisterMapClasses() {
    Classes::Add<PathGrid, Component>("PathGrid").WakeOrder(WakeOrder::PathGrid);
    Classes::Add<PathSeeker, Component>("PathSeeker");
    Classes::Add<PathModifier, Component>("PathModifier");
    Classes::Add<Map, Component>("Map");
    Classes::Add<MapSimple, Component>("MapSimple");
    Classes::Add<MapObject, Component>("MapObject");
    Classes::Add<MapObjectSettings, Component>("MapObjectSettings");
    Classes::Add<ComponentMapObject, iComponent>("ComponentMapObject");
    Classes::Add<ComponentMapObjectSettings, ComponentSettingsBase>("ComponentMapObjectSettings");
}

void InitMapStatics() {
    MapSimple::InitStatics();
}
