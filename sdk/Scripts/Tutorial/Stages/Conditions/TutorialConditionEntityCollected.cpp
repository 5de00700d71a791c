#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionEntityCollected.h"

#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialConditionEntityCollected::Begin() {
    if (AreTargetsGone()) return Complete();
    EntityCollectable::OnCollected.Add(this, &TutorialConditionEntityCollected::OnCollected);
}

void TutorialConditionEntityCollected::End() {
    EntityCollectable::OnCollected.Remove(this, &TutorialConditionEntityCollected::OnCollected);
}

void TutorialConditionEntityCollected::OnCollected(EntityCollectable* entity) {
    if (Extensions::Contains(Owner->Targets(), Ref<EntityBase>(entity))) Complete();
}
