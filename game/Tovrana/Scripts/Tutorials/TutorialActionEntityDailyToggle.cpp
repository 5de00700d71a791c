#include "game/Tovrana/Scripts/Tutorials/TutorialActionEntityDailyToggle.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"

void TutorialActionEntityDailyToggle::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsHidden", IsHidden);
}

void TutorialActionEntityDailyToggle::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (auto* chest = dynamic_cast<EntityDaily*>(target.Get())) chest->SetIsForcedHidden(IsHidden);
    }
    Complete();
}
