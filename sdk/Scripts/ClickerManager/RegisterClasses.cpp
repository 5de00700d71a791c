/*
 * Makes the clicker classes known to the class registry and prepares their static state. Each
 * class is added together with its base, and a base from this folder comes before the classes
 * derived from it. A new class belongs below its base here.
 */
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
    Classes::Add<ClickerGroup, DataAsset>();
    Classes::Add<EntityGroup, ClickerGroup>();
    Classes::Add<PrefabGroup, ClickerGroup>();
    Classes::Add<ClickerManager, Component>();
    Classes::Add<ClickerArea, Component>();
    Classes::Add<BuyableClickersManager, Component>();
    Classes::Add<ClickerObjectBase, Component>();
    Classes::Add<ClickerObject, ClickerObjectBase>();
    Classes::Add<ClickerObjectAnimal, ClickerObject>();
    Classes::Add<ClickerObjectAnimated, ClickerObject>();
    Classes::Add<ClickerObjectIcon, ClickerObject>();
    Classes::Add<ItemObject, ClickerObjectBase>();
}

// Separate from the class list because it sets up saving: ItemObject::InitSave subscribes the map
// items to the profile, and without it they would not be saved.
void InitClickerStatics() {
    ClickerSavedata::InitStatics();
    ItemObject::InitSave();
}
