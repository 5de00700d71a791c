#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityDestroyed.h"

#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialConditionEntityDestroyed::Begin() {
    if (AreTargetsGone()) return Complete();
    EntityBase::OnEntityDestroy.Add(this, &TutorialConditionEntityDestroyed::OnDestroyed);
}

void TutorialConditionEntityDestroyed::End() {
    EntityBase::OnEntityDestroy.Remove(this, &TutorialConditionEntityDestroyed::OnDestroyed);
}

void TutorialConditionEntityDestroyed::OnDestroyed(EntityBase* entity, bool) {
    if (Extensions::Contains(Owner->Targets(), Ref<EntityBase>(entity))) Complete();
}
