#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/ClickerManager/BuyableClickersManager.h"
#include "sdk/Scripts/ClickerManager/ClickerArea.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectAnimal.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectAnimated.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectIcon.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/EntityGroup.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"

void RegisterClickerClasses() {
    Classes::Add<ClickerGroup, DataAsset>("ClickerGroup");
    Classes::Add<EntityGroup, ClickerGroup>("EntityGroup");
    Classes::Add<PrefabGroup, ClickerGroup>("PrefabGroup");
    Classes::Add<ClickerManager, Component>("ClickerManager");
    Classes::Add<ClickerArea, Component>("ClickerArea");
    Classes::Add<BuyableClickersManager, Component>("BuyableClickersManager");
    Classes::Add<ClickerObjectBase, Component>("ClickerObjectBase");
    Classes::Add<ClickerObject, ClickerObjectBase>("ClickerObject");
    Classes::Add<ClickerObjectAnimal, ClickerObject>("ClickerObjectAnimal");
    Classes::Add<ClickerObjectAnimated, ClickerObject>("ClickerObjectAnimated");
    Classes::Add<ClickerObjectIcon, ClickerObject>("ClickerObjectIcon");
    Classes::Add<ItemObject, ClickerObjectBase>("ItemObject");
}

void InitClickerStatics() {
    ClickerSavedata::InitStatics();
    ItemObject::InitSave();
}
