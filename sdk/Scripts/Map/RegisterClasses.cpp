#include "sdk/Folders.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObjectSettings.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathSeeker.h"
#include "sdk/Scripts/WakeOrder.h"

void RegisterMapClasses() {
    Classes::Add<PathGrid, Component>().WakeOrder(WakeOrder::PathGrid);
    Classes::Add<PathSeeker, Component>();
    Classes::Add<PathModifier, Component>();
    Classes::Add<Map, Component>();
    Classes::Add<MapSimple, Component>();
    Classes::Add<MapObject, Component>();
    Classes::Add<MapObjectSettings, Component>();
    Classes::Add<ComponentMapObject, iComponent>();
    Classes::Add<ComponentMapObjectData, iComponentData>();
    Classes::Add<ComponentMapObjectSettings, ComponentSettingsBase>();
}

void InitMapStatics() {
    MapSimple::InitStatics();
}
