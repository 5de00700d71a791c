#include "engine/motion/Easing.h"

#include <algorithm>

#include "engine/base/Maths.h"

float Easing::linear(float start, float end, float value) {
    return Maths::Lerp(start, end, value);
}

float Easing::easeOutCubic(float start, float end, float value) {
    float rest = value - 1;
    return start + (end - start) * (rest * rest * rest + 1);
}

float Easing::easeInOutCubic(float start, float end, float value) {
    float half = (end - start) / 2;
    float u = value * 2;
    if (u < 1) return start + half * u * u * u;
    u -= 2;
    return start + half * (u * u * u + 2);
}

float Easing::easeInOutSine(float start, float end, float value) {
    return start - (end - start) / 2 * (std::cos(Maths::PI * value) - 1);
}

float Easing::easeInOutCirc(float start, float end, float value) {
    // A value far outside 0 to 1 has no point on the circle and must not become not-a-number.
    auto circle = [](float u) { return std::sqrt(std::max(0.0f, 1 - u * u)); };
    float half = (end - start) / 2;
    float u = value * 2;
    return u < 1 ? start - half * (circle(u) - 1) : start + half * (circle(u - 2) + 1);
}

float Easing::easeOutBounce(float start, float end, float value) {
    auto bounce = [value](float center, float height) {
        float distance = value - center;
        return 7.5625f * distance * distance + height;
    };
    float share;
    if (value < 1 / 2.75f) {
        share = bounce(0, 0);
    } else if (value < 2 / 2.75f) {
        share = bounce(1.5f / 2.75f, 0.75f);
    } else if (value < 2.5 / 2.75) {
        share = bounce(2.25f / 2.75f, 0.9375f);
    } else {
        share = bounce(2.625f / 2.75f, 0.984375f);
    }
    return start + (end - start) * share;
}

float Easing::easeInOutBack(float start, float end, float value) {
    constexpr float swing = 1.70158f * 1.525f;
    float half = (end - start) / 2;
    float u = value * 2;
    if (u < 1) return start + half * (u * u * ((swing + 1) * u - swing));
    u -= 2;
    return start + half * (u * u * ((swing + 1) * u + swing) + 2);
}

float Easing::easeInOutElastic(float start, float end, float value) {
    // The swings are cut off where they are too small to see.
    if (value <= 0) return start;
    if (value >= 1) return end;
    constexpr float period = 0.45f;
    float u = value * 2 - 1;
    float swing = std::exp2(-10 * std::abs(u)) * std::sin((u - period / 4) * 2 * Maths::PI / period) / 2;
    return start + (end - start) * (u < 0 ? -swing : swing + 1);
}
