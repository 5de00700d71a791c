#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionNoWindows.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void TutorialConditionNoWindows::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("IgnoreDrag", IgnoreDrag)("IgnorePopup", IgnorePopup)("IgnoreRestrictions", IgnoreRestrictions);
}

void TutorialConditionNoWindows::Begin() {
    auto complete = [self = Ref(this)] {
        if (!self || !self->IsPlaying()) return;
        if (Pointer::Fingers().empty()) return self->Complete();
        // What follows may lead the view away from what the finger does.
        Extensions::CallTimeout(
            self, [self] { self->Begin(); }, 0.1f);
    };
    GUIManager::CallInQueue(complete,
                            {.drag = IgnoreDrag, .popup = IgnorePopup, .restrictions = IgnoreRestrictions});
}
