#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitNavigation.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Units/TownUnit.h"

void TutorialActionUnitNavigation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("UseNavigator", UseNavigator);
}

void TutorialActionUnitNavigation::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        if (auto unit = object->GetComponent<TownUnit>()) unit->MoveAroundWithNavigator = UseNavigator;
    }
    Complete();
}
