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
    return Creep(width, current, capacity, [this](float share) { SetValue(share); });
}

Routine ProgressSlider::Creep(float share, float current, float capacity, std::function<void(float)> show) {
    if (capacity > 0) {
        float target = Maths::ClampToOne(current / capacity), step = 1 / (capacity * 10);
        bool isSinking = target < share;
        while (isSinking ? share >= target && share > 0 : share < target) {
            share = Maths::ClampToOne(isSinking ? share - step : share + step);
            show(share);
            co_await Seconds(0.01);
        }
    }
    co_await NextFrame();
}
