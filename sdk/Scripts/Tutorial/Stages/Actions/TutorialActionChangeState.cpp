#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionChangeState.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityBase.h"

void TutorialActionChangeState::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("NewState", NewState);
}

void TutorialActionChangeState::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (target) target->StateChange(NewState);
    }
    Complete();
}
