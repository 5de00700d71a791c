#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionNPCResetQuest.h"

#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

namespace {

// The player may have made the goods for it.
bool HasOwnWish(const EntityCitizen& citizen) {
    const SharedQuest& wish = citizen.CurrentQuest();
    const TaskData* own = citizen.MainGenerator();
    return wish && own && wish->OwnerID == own->id;
}

}  // namespace

void TutorialActionNPCResetQuest::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        auto* citizen = dynamic_cast<EntityCitizen*>(target.Get());
        if (citizen && !HasOwnWish(*citizen)) citizen->GiveQuest(nullptr);
    }
    Complete();
}
