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
    Classes::Add<EntityProducer, EntityBase>("EntityProducer");
    Classes::Add<EntityBusiness, EntityProducer>("EntityBusiness");
    Classes::Add<EntityMovingProducer, EntityProducer>("EntityMovingProducer");
    Classes::Add<EntityCrafter, EntityBase>("EntityCrafter");
    Classes::Add<EntityCollectable, EntityBase>("EntityCollectable");
    Classes::Add<EntityGarbage, EntityCollectable>("EntityGarbage");
    Classes::Add<EntityClicker, EntityGarbage>("EntityClicker");
    Classes::Add<EntityPlant, EntityCollectable>("EntityPlant");
    Classes::Add<EntityStatic, EntityBase>("EntityStatic");
    Classes::Add<EntityBuilder, EntityBase>("EntityBuilder");
    Classes::Add<EntityYard, EntityBase>("EntityYard");
    Classes::Add<EntityAnimal, EntityBase>("EntityAnimal");
    Classes::Add<EntityRoadBuilder, EntityBase>("EntityRoadBuilder");
    Classes::Add<EntityRepairable, EntityBase>("EntityRepairable");
    Classes::Add<EntityPort, EntityRepairable>("EntityPort");
    Classes::Add<EntityCamelcadeStation, EntityRepairable>("EntityCamelcadeStation");
    Classes::Add<EntityRepairableProducer, EntityProducer>("EntityRepairableProducer");
    Classes::Add<EntityHouse, EntityRepairableProducer>("EntityHouse");
    Classes::Add<EntityDwarfProducer, EntityBusiness>("EntityDwarfProducer");
    Classes::Add<EntityNPC, EntityBase>("EntityNPC");
    Classes::Add<EntityCitizen, EntityNPC>("EntityCitizen");
    Classes::Add<EntityPirate, EntityCitizen>("EntityPirate");
    Classes::Add<EntityTourist, EntityNPC>("EntityTourist");
    Classes::Add<EntityTradeZone, EntityBase>("EntityTradeZone");
    Classes::Add<EntityPirateZone, EntityTradeZone>("EntityPirateZone");
    Classes::Add<EntityCutsceneMermaid, EntityStatic>("EntityCutsceneMermaid");
    Classes::Add<EntityDaily, EntityBase>("EntityDaily");
    Classes::Add<EntityDailyView, Component>("EntityDailyView");
    Classes::Add<EntityBoard, EntityBase>("EntityBoard");
    Classes::Add<EntityTrader, EntityRepairable>("EntityTrader");
    Classes::Add<EntityTraderView, Component>("EntityTraderView");
    Classes::Add<EntityZoneHider, EntityBase>("EntityZoneHider");
    Classes::Add<EntityClearable, EntityBase>("EntityClearable");
    Classes::Add<ClearableObject, Component>("ClearableObject");
    Classes::Add<ClearableObjectItem, Component>("ClearableObjectItem");
    Classes::Add<EntityQuestBlockedGarbage, EntityGarbage>("EntityQuestBlockedGarbage");
    Classes::Add<EntityAdministration, EntityRepairable>("EntityAdministration");
    Classes::Add<EntityModeSwitcher, Component>("EntityModeSwitcher");
    Classes::Add<EntityModeSwitcherArea, Component>("EntityModeSwitcherArea");
    Classes::Add<LoadedItem, Component>("LoadedItem");
    Classes::Add<ItemTableController, Component>("ItemTableController");
    Classes::Add<TableItem, Component>("TableItem");
}

void InitBehaviourStatics() {
    EntityBuilder::InitStatics();
    EntityCitizen::InitStatics();
}
