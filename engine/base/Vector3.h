#pragma once

#include "engine/base/Vector2.h"

// Left-handed: x to the right, y up, z ahead.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
    // Drops z.
    explicit constexpr operator Vector2() const { return {x, y}; }

    static constexpr Vector3 Zero() { return {}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Down() { return {0, -1, 0}; }
    static constexpr Vector3 Left() { return {-1, 0, 0}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }

    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(const Vector3& b) { return *this = {x + b.x, y + b.y, z + b.z}; }
    constexpr Vector3& operator-=(const Vector3& b) { return *this = {x - b.x, y - b.y, z - b.z}; }
    constexpr Vector3& operator*=(float factor) { return *this = {x * factor, y * factor, z * factor}; }
    constexpr Vector3& operator/=(float divisor) { return *this = {x / divisor, y / divisor, z / divisor}; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Zero when there is hardly any length to speak of.
    Vector3 Normalised() const {
        float length = Length();
        return length > 1e-5f ? Vector3(x / length, y / length, z / length) : Vector3();
    }

    static constexpr float Dot(const Vector3& a, const Vector3& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z;
    }
    static constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    static constexpr Vector3 Scale(const Vector3& a, const Vector3& b) {
        return {a.x * b.x, a.y * b.y, a.z * b.z};
    }
    static constexpr Vector3 Min(const Vector3& a, const Vector3& b) {
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
    }
    static constexpr Vector3 Max(const Vector3& a, const Vector3& b) {
        return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
    }
    static float Distance(const Vector3& a, const Vector3& b) {
        return Vector3(a.x - b.x, a.y - b.y, a.z - b.z).Length();
    }
    // The unsigned angle between the two, in degrees.
    static float Angle(const Vector3& from, const Vector3& to) {
        return std::atan2(Cross(from, to).Length(), Dot(from, to)) * Maths::DegreesPerRadian;
    }
    static constexpr Vector3 LerpBeyond(const Vector3& from, const Vector3& to, float t) {
        return {Maths::LerpBeyond(from.x, to.x, t), Maths::LerpBeyond(from.y, to.y, t),
                Maths::LerpBeyond(from.z, to.z, t)};
    }
    static constexpr Vector3 Lerp(const Vector3& from, const Vector3& to, float t) {
        return LerpBeyond(from, to, Maths::ClampToOne(t));
    }
    static Vector3 StepTowards(const Vector3& current, const Vector3& target, float maximumStep) {
        float distance = Distance(current, target);
        return distance <= maximumStep || distance == 0 ? target
                                                        : LerpBeyond(current, target, maximumStep / distance);
    }
};

constexpr Vector3 operator+(const Vector3& a, const Vector3& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vector3 operator-(const Vector3& a, const Vector3& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vector3 operator*(const Vector3& a, float factor) {
    return {a.x * factor, a.y * factor, a.z * factor};
}
constexpr Vector3 operator*(float factor, const Vector3& a) {
    return a * factor;
}
constexpr Vector3 operator/(const Vector3& a, float divisor) {
    return {a.x / divisor, a.y / divisor, a.z / divisor};
}
// Near enough to be the same place.
constexpr bool operator==(const Vector3& a, const Vector3& b) {
    return (a - b).SquaredLength() < 1e-10f;
}
