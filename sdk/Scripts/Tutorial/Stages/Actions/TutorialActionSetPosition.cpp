#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetPosition.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"

void TutorialActionSetPosition::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("FirstEntityAsRoot", FirstEntityAsRoot)("Position", Position)("RandomOffset", RandomOffset);
}

void TutorialActionSetPosition::Begin() {
    std::vector<Ref<EntityBase>> targets = LivingTargets();
    Vector3 base;
    if (FirstEntityAsRoot && targets.size() > 1) {
        base = targets[0]->ViewObjectWorldPosition();
        targets.erase(targets.begin());
    }
    for (const Ref<EntityBase>& target : targets) {
        PlaceOnMap(target, base + Position + Extensions::RandomXYZ(RandomOffset, -0.5f, 0.5f));
    }
    Complete();
}
