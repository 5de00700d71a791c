#pragma once

#include <algorithm>

#include "engine/base/Maths.h"

struct Vector2 {
    float x = 0;
    float y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}

    static constexpr Vector2 Zero() { return {}; }
    static constexpr Vector2 One() { return {1, 1}; }
    static constexpr Vector2 Up() { return {0, 1}; }
    static constexpr Vector2 Down() { return {0, -1}; }
    static constexpr Vector2 Left() { return {-1, 0}; }
    static constexpr Vector2 Right() { return {1, 0}; }

    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = {x + b.x, y + b.y}; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = {x - b.x, y - b.y}; }
    constexpr Vector2& operator*=(float factor) { return *this = {x * factor, y * factor}; }
    constexpr Vector2& operator/=(float divisor) { return *this = {x / divisor, y / divisor}; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Zero when there is hardly any length to speak of.
    Vector2 Normalised() const {
        float length = Length();
        return length > 1e-5f ? Vector2(x / length, y / length) : Vector2();
    }

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    // Positive when `b` lies to the left of `a` (counter-clockwise).
    static constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
    static constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    static constexpr Vector2 Min(Vector2 a, Vector2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
    static constexpr Vector2 Max(Vector2 a, Vector2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
    static float Distance(Vector2 a, Vector2 b) { return Vector2(a.x - b.x, a.y - b.y).Length(); }
    // The unsigned angle between the two, in degrees.
    static float Angle(Vector2 from, Vector2 to) {
        return std::atan2(std::abs(Cross(from, to)), Dot(from, to)) * Maths::DegreesPerRadian;
    }
    static constexpr Vector2 LerpBeyond(Vector2 from, Vector2 to, float t) {
        return {Maths::LerpBeyond(from.x, to.x, t), Maths::LerpBeyond(from.y, to.y, t)};
    }
    static constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) {
        return LerpBeyond(from, to, Maths::ClampToOne(t));
    }
    static Vector2 StepTowards(Vector2 current, Vector2 target, float maximumStep) {
        float distance = Distance(current, target);
        return distance <= maximumStep || distance == 0 ? target
                                                        : LerpBeyond(current, target, maximumStep / distance);
    }
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) {
    return {a.x + b.x, a.y + b.y};
}
constexpr Vector2 operator-(Vector2 a, Vector2 b) {
    return {a.x - b.x, a.y - b.y};
}
constexpr Vector2 operator*(Vector2 a, float factor) {
    return {a.x * factor, a.y * factor};
}
constexpr Vector2 operator*(float factor, Vector2 a) {
    return a * factor;
}
constexpr Vector2 operator/(Vector2 a, float divisor) {
    return {a.x / divisor, a.y / divisor};
}
// Near enough to be the same place.
constexpr bool operator==(Vector2 a, Vector2 b) {
    return (a - b).SquaredLength() < 1e-10f;
}
