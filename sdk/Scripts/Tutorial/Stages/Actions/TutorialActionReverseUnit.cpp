#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionReverseUnit.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

void TutorialActionReverseUnit::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsReversed", IsReversed);
}

void TutorialActionReverseUnit::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        if (auto look = object->GetComponentInChildren<UnitAppearance>(true)) look->SetReverted(IsReversed);
    }
    Complete();
}
