#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Components/EntityDrop.h"
#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Entities/Components/EntityProduction.h"
#include "sdk/Scripts/Entities/IEntityView.h"

class Animator;
class AnimatorController;
class ComponentJobQueueData;

// Shows on a field what grows there, and how far it is.
class EntityFarmView : public Component, public IEntityView {
public:
    struct JobAnimator {
        const ItemData* Item = nullptr;
        const AnimatorController* Controller = nullptr;

        void Fields(FieldVisitor& fields);
    };

    Ref<Animator> Anim;
    // A later entry for the same crop wins.
    std::vector<JobAnimator> Animators;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* data) override;

    void SelectAnimator(const EntityProduction& product);
    void SetAnimator(ComponentJobQueueData* queue, SharedJob job);
    void Refresh(ComponentJobQueueData* queue, SharedJob job);
    void Finish(ComponentJobQueueData* queue, SharedJob job);
    void OnCollect(ComponentJobQueueData* queue, SharedDrop drop);

private:
    Ref<ComponentJobQueueData> targetJob;
    // The stage that was shown last.
    int indexPrevious = -1;
};
