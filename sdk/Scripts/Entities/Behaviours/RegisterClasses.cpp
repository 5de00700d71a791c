#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirate.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirateZone.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/ClearableObject.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDailyView.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAdministration.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCrafter.h"
#include "sdk/Scripts/Entities/Behaviours/EntityDwarfProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Behaviours/EntityZoneHider.h"
#include "sdk/Scripts/Entities/Behaviours/QuestBlockedGarbage/EntityQuestBlockedGarbage.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTraderView.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Entities/EntityModeSwitcherArea.h"
#include "sdk/Scripts/Entities/ItemTableController.h"
#include "sdk/Scripts/Entities/LoadedItem.h"

void RegisterBehaviourClasses() {
    Classes::Add<EntityProducer, EntityBase>();
    Classes::Add<EntityBusiness, EntityProducer>();
    Classes::Add<EntityMovingProducer, EntityProducer>();
    Classes::Add<EntityCrafter, EntityBase>();
    Classes::Add<EntityCollectable, EntityBase>();
    Classes::Add<EntityGarbage, EntityCollectable>();
    Classes::Add<EntityClicker, EntityGarbage>();
    Classes::Add<EntityPlant, EntityCollectable>();
    Classes::Add<EntityStatic, EntityBase>();
    Classes::Add<EntityBuilder, EntityBase>();
    Classes::Add<EntityYard, EntityBase>();
    Classes::Add<EntityAnimal, EntityBase>();
    Classes::Add<EntityRoadBuilder, EntityBase>();
    Classes::Add<EntityRepairable, EntityBase>();
    Classes::Add<EntityPort, EntityRepairable>();
    Classes::Add<EntityCamelcadeStation, EntityRepairable>();
    Classes::Add<EntityRepairableProducer, EntityProducer>();
    Classes::Add<EntityHouse, EntityRepairableProducer>();
    Classes::Add<EntityDwarfProducer, EntityBusiness>();
    Classes::Add<EntityNPC, EntityBase>();
    Classes::Add<EntityCitizen, EntityNPC>();
    Classes::Add<EntityPirate, EntityCitizen>();
    Classes::Add<EntityTourist, EntityNPC>();
    Classes::Add<EntityTradeZone, EntityBase>();
    Classes::Add<EntityPirateZone, EntityTradeZone>();
    Classes::Add<EntityCutsceneMermaid, EntityStatic>();
    Classes::Add<EntityDaily, EntityBase>();
    Classes::Add<EntityDailyView, Component>();
    Classes::Add<EntityBoard, EntityBase>();
    Classes::Add<EntityTrader, EntityRepairable>();
    Classes::Add<EntityTraderView, Component>();
    Classes::Add<EntityZoneHider, EntityBase>();
    Classes::Add<EntityClearable, EntityBase>();
    Classes::Add<ClearableObject, Component>();
    Classes::Add<ClearableObjectItem, Component>();
    Classes::Add<EntityQuestBlockedGarbage, EntityGarbage>();
    Classes::Add<EntityAdministration, EntityRepairable>();
    Classes::Add<EntityModeSwitcher, Component>();
    Classes::Add<EntityModeSwitcherArea, Component>();
    Classes::Add<LoadedItem, Component>();
    Classes::Add<ItemTableController, Component>();
    Classes::Add<TableItem, Component>();
}

void InitBehaviourStatics() {
    EntityBuilder::InitStatics();
    EntityCitizen::InitStatics();
}
