#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionJobAdd.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void TutorialActionJobAdd::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Job", Job)("FreeOnly", FreeOnly)("InstantFinished", InstantFinished);
}

void TutorialActionJobAdd::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (target && Job) AddJob(target);
    }
    Complete();
}

void TutorialActionJobAdd::AddJob(EntityBase* target) {
    auto queue = target->GetData<ComponentJobQueueData>();
    if (!queue) return;
    // A building site works on its building.
    bool isSite = dynamic_cast<EntityBuilder*>(target) != nullptr;
    bool isFree = !queue->GotJob() && !queue->GotDrop();
    if (!isSite && (isFree || !FreeOnly) && !queue->AddJob(Job)) {
        std::vector<std::string> names;
        for (const Ref<EntityBase>& one : LivingTargets()) names.push_back(one->name());
        auto text = [](ITutorialStageController* controller) {
            return dynamic_cast<Object*>(controller)->DisplayName();
        };
        Log::Error("Error adding job for object " + target->name() + " at " + text(Owner) + ", " +
                   text(Root()) + ". Full list: " + Text::Join(names, ", "));
    }
    while (InstantFinished && queue && queue->GotJob()) queue->DoCurrentJob();
}
