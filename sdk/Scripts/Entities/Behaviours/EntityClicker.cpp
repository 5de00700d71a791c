#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"

void EntityClicker::Init() {
    EntityGarbage::Init();
    Pending("ComponentMapObjectData::OnSelectFirst");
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
    Pending("ComponentMapObjectData::IsClickableSet");
    if (anims) {
        anims->SwitchToState(isResting ? (isRepeated ? "harvest" : "idle") : (isRepeated ? "ready" : "grow"));
    }
    return newState;
}
