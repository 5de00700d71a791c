#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"

#include "game/Scripts/Sound/SoundManager.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"

void EntityGarbage::Init() {
    EntityCollectable::Init();
    if (auto map = GetData<ComponentMapObjectData>()) map->SetIsDraggable(false);
}

void EntityGarbage::Destroy(bool isClearing, bool removeViewObject) {
    if (!isClearing) Extensions::Tell(OnRemoved, this);
    EntityCollectable::Destroy(isClearing, removeViewObject);
}

void EntityGarbage::OnViewEnable() {
    if (anims) anims->SwitchToState("Idle_" + std::to_string(Lives));
}

bool EntityGarbage::Collect(bool forced) {
    if (!EntityCollectable::Collect(forced)) return false;
    if (auto sounds = SoundManager::instance()) sounds->PlayToolSound(ItemRequired);
    return true;
}

void EntityGarbage::CollectLivesChange() {
    if (anims) anims->SwitchToState("Harvest_" + std::to_string(Lives));
    EntityCollectable::CollectLivesChange();
}

JsonObject EntityGarbage::Serialize() {
    if (!IsDefault()) return EntityCollectable::Serialize();
    if (Lives == LivesMax) return nullptr;
    return {{"eId", ID()}, {"lv", Lives}};
}
