#include "engine/motion/AnimationCurve.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"

void CurveKey::Fields(FieldVisitor& fields) {
    fields("time", time)("value", value)("slopeBefore", slopeBefore)("slopeAfter", slopeAfter);
}

void AnimationCurve::Fields(FieldVisitor& fields) {
    fields("keys", keys);
}

AnimationCurve::AnimationCurve(std::vector<CurveKey> given) : keys(std::move(given)) {
    std::stable_sort(keys.begin(), keys.end(),
                     [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
}

AnimationCurve AnimationCurve::Constant(float value) {
    return AnimationCurve({{0, value, 0, 0}});
}

AnimationCurve AnimationCurve::Linear(float startTime, float startValue, float endTime, float endValue) {
    if (startTime == endTime) return AnimationCurve({{startTime, startValue, 0, 0}});
    float slope = (endValue - startValue) / (endTime - startTime);
    return AnimationCurve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

float AnimationCurve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                 [](float time, const CurveKey& key) { return time < key.time; });
    if (next == keys.begin()) return next->value;
    const CurveKey& from = next[-1];
    if (next == keys.end()) return from.value;
    const CurveKey& to = *next;
    if (std::isinf(from.slopeAfter) || std::isinf(to.slopeBefore)) return from.value;

    // Cubic Hermite.
    float span = to.time - from.time;
    float t = (time - from.time) / span;
    float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.slopeAfter +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * span * to.slopeBefore;
}
