#pragma once

#include "engine/scene/Component.h"

class FloatLinearTweener;
class Image;

// The darkened edge of the screen behind windows that leave the town visible.
class GUIVignette : public Component {
public:
    // In units of opacity a second. Without a vignette nothing happens.
    static void Show(float speed);
    static void Hide(float speed);

    void OnWake() override;

private:
    void Fade(float target, float speed, bool disableAtEnd);

    Ref<::Image> Image;
    Ref<FloatLinearTweener> Alpha;
    float visibleAlpha = 1;
};
