#include "game/Tovrana/Entities/Behaviours/EntityFarmView.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void EntityFarmView::JobAnimator::Fields(FieldVisitor& fields) {
    fields("Item", Item)("Controller", Controller);
}

void EntityFarmView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Anim", Anim)("Animators", Animators);
}

void EntityFarmView::Init(EntityBase* entity, const EntityData*) {
    targetJob = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
    if (!targetJob) return;
    targetJob->OnProduceBegin.Add(this, &EntityFarmView::SetAnimator);
    targetJob->OnProduceUpdate.Add(this, &EntityFarmView::Refresh);
    targetJob->OnProduceFinish.Add(this, &EntityFarmView::Finish);
    targetJob->OnDropClaimed.Add(this, &EntityFarmView::OnCollect);
    if (SharedJob job = targetJob->GetCurrentJob()) {
        SetAnimator(targetJob, job);
    } else if (targetJob->GotDrop()) {
        SelectAnimator(*targetJob->GetDrop()[0]);
        Finish(targetJob, nullptr);
    } else {
        Anim->Play("idle");
    }
}

void EntityFarmView::SelectAnimator(const EntityProduction& product) {
    indexPrevious = -1;
    auto found = std::ranges::find(Animators.rbegin(), Animators.rend(), product.AsItem, &JobAnimator::Item);
    const AnimatorController* controller = found == Animators.rend() ? nullptr : found->Controller;
    Anim->SetController(controller);
    if (controller) return;
    Log::Error("No controller found for item " + (product.AsItem ? product.AsItem->name : "null"));
}

void EntityFarmView::SetAnimator(ComponentJobQueueData* queue, SharedJob job) {
    SelectAnimator(*job);
    Refresh(queue, job);
}

void EntityFarmView::Refresh(ComponentJobQueueData*, SharedJob job) {
    // After a long absence a job may be over before its end is noticed; old saves don't know the length.
    float left = float(std::max(job->Timer(), 1));
    int stage = job->Length > 0 ? 2 - int((left - 1) * 3 / float(job->Length)) : 2;
    if (stage == indexPrevious) return;
    indexPrevious = stage;
    if (stage < 0 || stage > 2) {
        Log::Error("Grow frames out of range: " + std::to_string(stage));
        return;
    }
    Anim->Play("grow_" + std::to_string(stage + 1));
}

void EntityFarmView::Finish(ComponentJobQueueData*, SharedJob) {
    Anim->Play("ready");
}
void EntityFarmView::OnCollect(ComponentJobQueueData*, SharedDrop) {
    Anim->Play("harvest");
}
