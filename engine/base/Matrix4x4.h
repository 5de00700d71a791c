#pragma once

#include "engine/base/Quaternion.h"

// m[row][column]; points are columns, so `a * b` applies b first.
struct Matrix4x4 {
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    // Scales, then rotates, then moves.
    static Matrix4x4 Placement(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    // All elements are 0 when there is no inverse.
    Matrix4x4 Inverse() const;

    // For matrices without a projection.
    constexpr Vector3 TransformPoint(const Vector3& point) const {
        return TransformDirection(point) + Position();
    }
    // Rotates and scales, but does not move.
    constexpr Vector3 TransformDirection(const Vector3& v) const {
        return {m[0][0] * v.x + m[0][1] * v.y + m[0][2] * v.z, m[1][0] * v.x + m[1][1] * v.y + m[1][2] * v.z,
                m[2][0] * v.x + m[2][1] * v.y + m[2][2] * v.z};
    }
    constexpr Vector3 Position() const { return {m[0][3], m[1][3], m[2][3]}; }
};

Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b);
