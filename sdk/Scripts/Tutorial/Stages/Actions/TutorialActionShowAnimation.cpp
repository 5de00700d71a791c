#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionShowAnimation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("typeAnim", typeAnim);
}

void TutorialActionShowAnimation::Begin() {
    Pending("UITraningAnimation::PlayAnim");
    Complete();
}
