#pragma once

#include <vector>

class FieldVisitor;

struct CurveKey {
    float time = 0;
    float value = 0;
    // Slopes before and after the key; an infinite one holds the earlier key's value until the later one.
    float slopeBefore = 0;
    float slopeAfter = 0;

    void Fields(FieldVisitor& fields);
};

// A smooth line through keys. Before the first and after the last key it stays level.
class AnimationCurve {
public:
    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<CurveKey> keys);

    static AnimationCurve Constant(float value);
    static AnimationCurve Linear(float startTime, float startValue, float endTime, float endValue);

    // 0 without keys.
    float Evaluate(float time) const;
    const std::vector<CurveKey>& Keys() const { return keys; }

    // Authored keys stand in the order of their times.
    void Fields(FieldVisitor& fields);

private:
    // By time.
    std::vector<CurveKey> keys;
};
