#include "game/christmas/EntitySleds.h"

#include "game/christmas/EntitySanta.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void EntitySleds::Init() {
    EntityBoard::Init();
    OnQuestComplete.Add(this, &EntitySleds::SendSanta);
    OnCollectReward.Add(this, &EntitySleds::OnCollected);
    OnAvailable.Add(this, [this] {
        if (!DoPendRewards) SummonSanta();
    });
}

void EntitySleds::Start() {
    EntityBoard::Start();
    EntityBase::OnEntityCreate.Add(this, &EntitySleds::FindSanta);
    FindSanta(Controller->GetEntity<EntitySanta>());
}

// ---- Santa ----

void EntitySleds::FindSanta(EntityBase* entity) {
    auto* found = dynamic_cast<EntitySanta*>(entity);
    if (!found || found == santa || found->Controller != Controller) return;
    EntityBase::OnEntityCreate.Remove(this, &EntitySleds::FindSanta);
    santa = found;
    santa->OnThisEntityVisibility.Add(this, &EntitySleds::DisableSanta);
}

// After a restart he would stand there although the sleigh is still to be emptied.
void EntitySleds::DisableSanta(EntityView*, bool visible) {
    if (visible && !Rewards.empty()) santa->ViewObjectDestroy();
}

void EntitySleds::SummonSanta() {
    if (!santa) FindSanta(Controller->GetEntity<EntitySanta>());
    if (!santa) {
        auto rows = EntityDatabase::instance()->GetByBehaviour<EntitySanta>();
        if (!rows.empty()) FindSanta(EntityBase::Create(rows.front(), {}, 0, Controller));
    }
    if (!santa || santa->ViewObject) return;
    auto map = GetData<ComponentMapObjectData>();
    if (map && santa->CurrentEntityState() != EntityState::IDLE)
        santa->SetViewObjectPosition(Map::FindFreeGround(map->PreEntrancePosition()));
    santa->ViewObjectCreate();
}

void EntitySleds::OnCollected(bool isSuccess) {
    if (!DoPendRewards || !isSuccess || !ViewObject) return;
    Extensions::CallTimeout(
        ViewObject,
        [this] {
            if (IsAvailable()) SummonSanta();
        },
        2);
}

void EntitySleds::SendSanta(EntityBoard*, SharedQuest) {
    if (!santa || !santa->ViewObject) return;
    ClickerObjectBase::PlayPuff(santa->ViewObjectWorldPosition());
    santa->ViewObjectDestroy();
}
