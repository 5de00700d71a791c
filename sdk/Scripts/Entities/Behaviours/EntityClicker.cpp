#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"

#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void EntityClicker::Init() {
    EntityGarbage::Init();
    map = GetData<ComponentMapObjectData>();
    if (map) map->OnSelectFirst.Add(this, &EntityClicker::OnTap);
    IsAvailable = true;
}

void EntityClicker::SetIsActive(bool value) {
    isActive = value;
    StateChange(value ? EntityState::PRODUCE : EntityState::IDLE);
}

bool EntityClicker::OnTap(bool) {
    bool wasActive = isActive;
    auto manager = ClickerManager::Instance();
    if (wasActive && manager && manager->DoClick(this)) SetIsActive(false);
    return wasActive;
}

EntityState EntityClicker::OnStateChanged(EntityState newState) {
    bool isResting = newState == EntityState::IDLE || newState == EntityState::NONE;
    // A new view repeats the state it finds.
    bool isRepeated = newState == CurrentEntityState();
    if (map) map->IsClickableSet(this, !isResting, isResting ? 0 : 15);
    if (anims) {
        anims->SwitchToState(isResting ? (isRepeated ? "harvest" : "idle") : (isRepeated ? "ready" : "grow"));
    }
    return newState;
}
