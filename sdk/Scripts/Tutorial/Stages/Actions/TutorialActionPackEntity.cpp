#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPackEntity.h"

#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"

void TutorialActionPackEntity::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        const EntityData* row = target->EntityData();
        Vector3 place = target->ViewObjectWorldPosition();
        JsonObject state = target->Serialize();
        target->Destroy(false, true);
        EntityBuilder* site = EntityBuilder::CreateStatic(row, place, false);
        if (!site) continue;
        site->BuildTimerComplete();
        site->KeepState(state);
    }
    Complete();
}
