#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitNavigation.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionUnitNavigation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("UseNavigator", UseNavigator);
}

void TutorialActionUnitNavigation::Begin() {
    Pending("TownUnit::MoveAroundWithNavigator");
    Complete();
}
