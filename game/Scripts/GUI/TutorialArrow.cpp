#include "game/Scripts/GUI/TutorialArrow.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void TutorialArrow::Fields(FieldVisitor& fields) {
    FloatingElement::Fields(fields);
    fields("tweenerCurve", tweenerCurve)("fromScale", fromScale)("toScale", toScale);
    fields("fromPosition", fromPosition)("toPosition", toPosition);
}

void TutorialArrow::OnEnabled() {
    FloatingElement::OnEnabled();
    tweener = Extensions::GetComponentForced<FloatLinearTweener>(GetObject()->GetChild(0));
    tweener->Stop();
    tweener->Set(
        0, 0, 1, 2, 2, [this](float value) { Bounce(value); },
        [this](bool isForward) { isForward ? tweener->PlayReverse() : tweener->PlayForward(); });
    tweener->PlayForward();
}

void TutorialArrow::Bounce(float value) {
    float share = Maths::ClampToOne(tweenerCurve.Evaluate(value));
    SceneObject* picture = GetObject()->GetChild(0);
    picture->SetLocalScale(fromScale + (toScale - fromScale) * share);
    picture->SetLocalPosition(fromPosition + (toPosition - fromPosition) * share);
}
