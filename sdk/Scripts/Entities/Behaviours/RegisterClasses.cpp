#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDailyView.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCrafter.h"
#include "sdk/Scripts/Entities/Behaviours/EntityDwarfProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Entities/ItemTableController.h"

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
    Classes::Add<EntityRoadBuilder, EntityBase>("EntityRoadBuilder");
    Classes::Add<EntityRepairable, EntityBase>("EntityRepairable");
    Classes::Add<EntityPort, EntityRepairable>("EntityPort");
    Classes::Add<EntityCamelcadeStation, EntityRepairable>("EntityCamelcadeStation");
    Classes::Add<EntityRepairableProducer, EntityProducer>("EntityRepairableProducer");
    Classes::Add<EntityHouse, EntityRepairableProducer>("EntityHouse");
    Classes::Add<EntityDwarfProducer, EntityBusiness>("EntityDwarfProducer");
    Classes::Add<EntityDaily, EntityBase>("EntityDaily");
    Classes::Add<EntityDailyView, Component>("EntityDailyView");
    Classes::Add<EntityModeSwitcher, Component>("EntityModeSwitcher");
    Classes::Add<ItemTableController, Component>("ItemTableController");
    Classes::Add<TableItem, Component>("TableItem");
}

void InitBehaviourStatics() {
    EntityBuilder::InitStatics();
}
