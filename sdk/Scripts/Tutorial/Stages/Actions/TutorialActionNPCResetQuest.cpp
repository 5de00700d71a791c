#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionNPCResetQuest.h"

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

void TutorialActionNPCResetQuest::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (auto* citizen = dynamic_cast<EntityCitizen*>(target.Get())) citizen->GiveQuest(nullptr);
    }
    Complete();
}
