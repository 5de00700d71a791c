#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSort.h"

#include "engine/base/Fields.h"

void TutorialActionSort::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Order", Order);
}

void TutorialActionSort::Begin() {
    TutorialActionSetTarget::SortTargets(Owner->Targets(), Order);
    TutorialActionSetTarget::SortTargets(Owner->UITargets(), Order);
    Complete();
}
