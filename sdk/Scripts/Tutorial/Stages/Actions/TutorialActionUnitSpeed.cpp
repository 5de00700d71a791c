#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitSpeed.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Units/TownUnit.h"

void TutorialActionUnitSpeed::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Speed", Speed);
}

void TutorialActionUnitSpeed::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        if (auto unit = object->GetComponent<TownUnit>()) unit->speed = Speed;
    }
    Complete();
}
