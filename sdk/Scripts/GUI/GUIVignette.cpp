#include "sdk/Scripts/GUI/GUIVignette.h"

#include "engine/base/Static.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {
::Instance<GUIVignette> mainVignette;
}

void GUIVignette::OnWake() {
    mainVignette.TakeIfNone(this);
    Image = GetComponent<::Image>();
    Alpha = Extensions::GetComponentForced<FloatLinearTweener>(GetObject());
    visibleAlpha = Image->color.a;
    if (!Image->IsEnabled()) Image->color.a = 0;
    Alpha->value = Image->color.a;
    Alpha->onApplyValue = [this](float alpha) { Image->color.a = alpha; };
}

void GUIVignette::Fade(float target, float speed, bool disableAtEnd) {
    Image->SetEnabled(true);
    Alpha->Stop();
    Alpha->from = Alpha->value;
    Alpha->to = target;
    Alpha->forwardSpeed = Alpha->reverseSpeed = speed;
    Alpha->onFinished = [this, disableAtEnd](bool) {
        if (disableAtEnd) Image->SetEnabled(false);
    };
    Alpha->PlayForward();
}

void GUIVignette::Show(float speed) {
    if (mainVignette) mainVignette->Fade(mainVignette->visibleAlpha, speed, false);
}

void GUIVignette::Hide(float speed) {
    if (mainVignette) mainVignette->Fade(0, speed, true);
}
