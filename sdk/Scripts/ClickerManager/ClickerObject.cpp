#include "sdk/Scripts/ClickerManager/ClickerObject.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/ClickerManager/ClickerArea.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/User/Player.h"

void ClickerObject::Fields(FieldVisitor& fields) {
    ClickerObjectBase::Fields(fields);
    fields("ClickableForOtherPlayer", ClickableForOtherPlayer);
}

void ClickerObject::OnEnabled() {
    Existing.emplace_back(this);
}

void ClickerObject::OnDisabled() {
    std::erase(Existing, this);
}

void ClickerObject::Init(PrefabGroup* group, const ClickerObjectInfo* info, ClickerArea* area,
                         const Bounds& spawnArea) {
    Group = group;
    Info = info;
    Area = area;
    SpawnArea = spawnArea;
    OnInit();
    OnSpawn(this);
}

void ClickerObject::OnTap() {
    if (IsClickable()) Collect();
}

bool ClickerObject::Collect() {
    if (!Player::Active()->IsCurrent() && !ClickableForOtherPlayer) return false;
    if (Group && !ClickerManager::Instance()->DoClick(this)) return false;
    OnCollected();
    OnCollectThis();
    OnCollect(this);
    return true;
}
