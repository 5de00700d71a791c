#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionNoWindows.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void TutorialConditionNoWindows::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("IgnoreDrag", IgnoreDrag)("IgnorePopup", IgnorePopup)("IgnoreRestrictions", IgnoreRestrictions);
}

void TutorialConditionNoWindows::Begin() {
    auto complete = [self = Ref(this)] {
        if (self && self->IsPlaying()) self->Complete();
    };
    GUIManager::Instance()->CallInQueue(
        complete, {.drag = IgnoreDrag, .popup = IgnorePopup, .restrictions = IgnoreRestrictions});
}
