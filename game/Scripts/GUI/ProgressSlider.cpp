#include "game/Scripts/GUI/ProgressSlider.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

void ProgressSlider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("fillRect", fillRect)("maxWidth", maxWidth);
}

void ProgressSlider::SetValue(float value) {
    width = Maths::ClampToOne(value);
    Vector3 scale = fillRect->LocalScale();
    fillRect->SetLocalScale({width, scale.y, scale.z});
}

Routine ProgressSlider::CalcCorotuineProgress(float current, float capacity) {
    if (capacity > 0) {
        float target = Maths::ClampToOne(current / capacity);
        float step = 1 / (capacity * 10);
        if (target < width) {
            while (width >= target && width > 0) {
                SetValue(width - step);
                co_await Seconds(0.01);
            }
        } else {
            while (width < target) {
                SetValue(width + step);
                co_await Seconds(0.01);
            }
        }
    }
    co_await NextFrame();
}
