#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

#include "sdk/Scripts/Entities/EntityBase.h"

void TutorialCondition::CompleteWithout(EntityList entities) {
    departures = EntityBase::OnEntityDestroy.Subscribe(
        [this, left = std::move(entities)](EntityBase* entity, bool isTownClosing) mutable {
            if (!IsPlaying()) return departures.Drop();
            std::erase_if(left, [entity](const Ref<EntityBase>& one) { return !one || one == entity; });
            if (left.empty() && !isTownClosing) Complete();
        });
}
