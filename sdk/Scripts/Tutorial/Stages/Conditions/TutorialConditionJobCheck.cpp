#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionJobCheck.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void TutorialConditionJobCheck::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("GotJob", GotJob)("GotDrop", GotDrop)("OneIsEnough", OneIsEnough);
}

void TutorialConditionJobCheck::Begin() {
    if (AreTargetsGone()) return Complete();
    for (const Ref<EntityBase>& target : LivingTargets()) {
        auto queue = target->GetData<ComponentJobQueueData>();
        if (!queue) continue;
        targetedJobs.push_back(queue);
        if (GotJob != CheckType::Any) {
            queue->OnProduceBegin.Add(this, &TutorialConditionJobCheck::OnJob);
            queue->OnProduceFinish.Add(this, &TutorialConditionJobCheck::OnJob);
        }
        if (GotDrop != CheckType::Any) queue->OnDropUpdate.Add(this, &TutorialConditionJobCheck::OnDrop);
    }
    EntityBase::OnEntityDestroy.Add(this, &TutorialConditionJobCheck::OnDestroyed);
    Check();
}

// Only those that are left count.
void TutorialConditionJobCheck::OnDestroyed(EntityBase* entity, bool isTownClosing) {
    auto isGone = [entity](const Ref<ComponentJobQueueData>& queue) {
        return !queue || queue->Entity() == entity;
    };
    if (isTownClosing || std::erase_if(targetedJobs, isGone) == 0) return;
    if (targetedJobs.empty()) return Complete();
    Check();
}

void TutorialConditionJobCheck::Check() {
    auto fits = [](CheckType wanted, bool isSo) {
        return wanted == CheckType::Any || isSo == (wanted == CheckType::Yes);
    };
    auto matches = [&](const Ref<ComponentJobQueueData>& queue) {
        return queue && fits(GotJob, queue->GotJob()) && fits(GotDrop, queue->GotDrop());
    };
    if (OneIsEnough ? std::ranges::any_of(targetedJobs, matches) : std::ranges::all_of(targetedJobs, matches))
        Complete();
}

void TutorialConditionJobCheck::End() {
    EntityBase::OnEntityDestroy.Remove(this, &TutorialConditionJobCheck::OnDestroyed);
    for (const Ref<ComponentJobQueueData>& queue : targetedJobs) {
        if (!queue) continue;
        queue->OnProduceBegin.RemoveAll(this);
        queue->OnProduceFinish.RemoveAll(this);
        queue->OnDropUpdate.RemoveAll(this);
    }
    targetedJobs.clear();
}
