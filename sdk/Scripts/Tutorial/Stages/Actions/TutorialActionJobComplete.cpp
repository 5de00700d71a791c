#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionJobComplete.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void TutorialActionJobComplete::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("CollectDrop", CollectDrop);
}

void TutorialActionJobComplete::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        auto queue = target ? target->GetData<ComponentJobQueueData>() : nullptr;
        while (queue && queue->GotJob()) queue->DoCurrentJob();
        if (queue && CollectDrop) queue->ClaimDropAll(false);
    }
    Complete();
}
