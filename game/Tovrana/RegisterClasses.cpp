#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Tovrana/Entities/Behaviours/EntityCastle.h"
#include "game/Tovrana/Entities/Behaviours/EntityComingSoon.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarmView.h"
#include "game/Tovrana/Entities/Behaviours/EntityLocked.h"
#include "game/Tovrana/Entities/Behaviours/EntityStaticUnblocked.h"

void RegisterTownClasses() {
    Classes::Add<EntityFarm, EntityProducer>("EntityFarm");
    Classes::Add<EntityFarmView, Component>("EntityFarmView");
    Classes::Add<EntityCastle, EntityStatic>("EntityCastle");
    Classes::Add<EntityComingSoon, EntityBase>("EntityComingSoon");
    Classes::Add<EntityLocked, EntityStatic>("EntityLocked");
    Classes::Add<EntityStaticUnblocked, EntityStatic>("EntityStaticUnblocked");
}

void InitTownStatics() {}
