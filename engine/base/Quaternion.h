#pragma once

#include "engine/base/Vector3.h"

// A rotation. `a * b` turns by b first, then by a.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    constexpr Quaternion() = default;
    constexpr Quaternion(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}

    // Degrees, applied about z, then x, then y.
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3(x, y, z)); }
    static Quaternion Around(float degrees, const Vector3& axis);
    // Turns z towards `forward` and y as near to `up` as that allows; identity when `forward` is zero.
    static Quaternion Facing(const Vector3& forward, const Vector3& up = Vector3::Up());
    static Quaternion TurnBetween(const Vector3& from, const Vector3& to);
    static Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);
    static constexpr float Dot(const Quaternion& a, const Quaternion& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    }
    // The angle of the turn between the two, 0 to 180 degrees.
    static float Angle(const Quaternion& a, const Quaternion& b);

    // The angles that Euler() takes, each from 0 up to 360.
    Vector3 EulerAngles() const;
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalised() const;
};

constexpr Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
constexpr Vector3 operator*(const Quaternion& turn, const Vector3& point) {
    Vector3 axis(turn.x, turn.y, turn.z);
    Vector3 twice = 2 * Vector3::Cross(axis, point);
    return point + turn.w * twice + Vector3::Cross(axis, twice);
}
// The same turn, within what floats can tell apart.
constexpr bool operator==(const Quaternion& a, const Quaternion& b) {
    return Quaternion::Dot(a, b) > 0.999999f;
}
