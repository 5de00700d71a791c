#include "engine/base/Matrix4x4.h"

#include <utility>

Matrix4x4 Matrix4x4::Placement(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    Vector3 x = rotation * Vector3(scale.x, 0, 0);
    Vector3 y = rotation * Vector3(0, scale.y, 0);
    Vector3 z = rotation * Vector3(0, 0, scale.z);
    return {{{x.x, y.x, z.x, position.x},
             {x.y, y.y, z.y, position.y},
             {x.z, y.z, z.z, position.z},
             {0, 0, 0, 1}}};
}

Matrix4x4 Matrix4x4::Inverse() const {
    // Gauss-Jordan with pivoting, in doubles so that a round trip stays within a float's precision.
    double rows[4][8];
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            rows[row][column] = m[row][column];
            rows[row][column + 4] = row == column;
        }
    }
    for (int pivot = 0; pivot < 4; ++pivot) {
        int best = pivot;
        for (int row = pivot + 1; row < 4; ++row) {
            if (std::abs(rows[row][pivot]) > std::abs(rows[best][pivot])) best = row;
        }
        if (!(std::abs(rows[best][pivot]) > 1e-30)) return {{{}, {}, {}, {}}};
        std::swap(rows[best], rows[pivot]);
        double divisor = rows[pivot][pivot];
        for (double& element : rows[pivot]) element /= divisor;
        for (int row = 0; row < 4; ++row) {
            double factor = rows[row][pivot];
            if (row == pivot || factor == 0) continue;
            for (int column = 0; column < 8; ++column) rows[row][column] -= factor * rows[pivot][column];
        }
    }
    Matrix4x4 result;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) result.m[row][column] = float(rows[row][column + 4]);
    }
    return result;
}

Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b) {
    Matrix4x4 result;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) {
            result.m[row][column] = a.m[row][0] * b.m[0][column] + a.m[row][1] * b.m[1][column] +
                                    a.m[row][2] * b.m[2][column] + a.m[row][3] * b.m[3][column];
        }
    }
    return result;
}
