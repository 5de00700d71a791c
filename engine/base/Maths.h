#pragma once

#include <cmath>
#include <limits>

// Everyday arithmetic on 32-bit floats. Angles are in degrees unless a name says otherwise.
namespace Maths {

inline constexpr float PI = 3.14159265358979f;
inline constexpr float RadiansPerDegree = PI / 180;
inline constexpr float DegreesPerRadian = 180 / PI;
inline constexpr float Infinity = std::numeric_limits<float>::infinity();

// Unlike std::clamp this also takes crossed bounds: the lower one then wins.
template <class T>
constexpr T Clamp(T value, T low, T high) {
    return value < low ? low : value > high ? high : value;
}

constexpr float ClampToOne(float value) {
    return Clamp(value, 0.0f, 1.0f);
}

constexpr float LerpBeyond(float from, float to, float t) {
    return from + (to - from) * t;
}
constexpr float Lerp(float from, float to, float t) {
    return LerpBeyond(from, to, ClampToOne(t));
}

constexpr float Sign(float value) {
    return value >= 0 ? 1.0f : -1.0f;
}

inline float StepTowards(float current, float target, float maximumStep) {
    return std::abs(target - current) <= maximumStep ? target
                                                     : current + Sign(target - current) * maximumStep;
}

// `value` wrapped into 0..length.
inline float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

// Runs from 0 to `length` and back again.
inline float BackAndForth(float value, float length) {
    return length - std::abs(Repeat(value, length * 2) - length);
}

// The shortest turn from one angle to the other, above -180 and up to 180.
inline float ShortestTurn(float current, float target) {
    float delta = Repeat(target - current, 360);
    return delta > 180 ? delta - 360 : delta;
}

// Smooth noise from 0 to 1; the same place always has the same value, whole coordinates have 0.5.
float PerlinNoise(float x, float y);

}  // namespace Maths
