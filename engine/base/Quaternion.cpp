#include "engine/base/Quaternion.h"

namespace {

constexpr double degree = 3.14159265358979323846 / 180;

float Positive(double radians) {
    double degrees = radians / degree;
    // A rounding error below zero must not read as a full turn.
    if (degrees < -0.0005) degrees += 360;
    return std::max(0.0f, float(degrees));
}

}  // namespace

Quaternion Quaternion::Euler(const Vector3& degrees) {
    double halfX = degrees.x * degree / 2, halfY = degrees.y * degree / 2, halfZ = degrees.z * degree / 2;
    double sx = std::sin(halfX), cx = std::cos(halfX);
    double sy = std::sin(halfY), cy = std::cos(halfY);
    double sz = std::sin(halfZ), cz = std::cos(halfZ);
    return {float(cy * sx * cz + sy * cx * sz), float(sy * cx * cz - cy * sx * sz),
            float(cy * cx * sz - sy * sx * cz), float(cy * cx * cz + sy * sx * sz)};
}

Quaternion Quaternion::Around(float degrees, const Vector3& axis) {
    Vector3 unit = axis.Normalised();
    if (unit.SquaredLength() == 0) return {};
    double half = degrees * degree / 2;
    Vector3 imaginary = unit * float(std::sin(half));
    return {imaginary.x, imaginary.y, imaginary.z, float(std::cos(half))};
}

Quaternion Quaternion::Facing(const Vector3& forward, const Vector3& up) {
    Vector3 z = forward.Normalised();
    if (z.SquaredLength() == 0) return {};
    Vector3 x = Vector3::Cross(up, z).Normalised();
    if (x.SquaredLength() == 0) return TurnBetween(Vector3::Forward(), z);
    Vector3 y = Vector3::Cross(z, x);

    // The axes are the columns of the rotation's matrix; start from the largest part to keep the precision.
    float trace = x.x + y.y + z.z;
    Quaternion result;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        result = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    } else if (x.x > y.y && x.x > z.z) {
        float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        result = {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    } else if (y.y > z.z) {
        float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        result = {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    } else {
        float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
        result = {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
    }
    return result.Normalised();
}

Quaternion Quaternion::TurnBetween(const Vector3& from, const Vector3& to) {
    Vector3 a = from.Normalised(), b = to.Normalised();
    float dot = Vector3::Dot(a, b);
    if (dot < -0.999999f) {
        Vector3 axis = Vector3::Cross(Vector3::Up(), a);
        if (axis.SquaredLength() < 1e-6f) axis = Vector3::Cross(Vector3::Right(), a);
        return Around(180, axis);
    }
    Vector3 cross = Vector3::Cross(a, b);
    return Quaternion(cross.x, cross.y, cross.z, 1 + dot).Normalised();
}

Quaternion Quaternion::Slerp(const Quaternion& from, const Quaternion& to, float t) {
    t = Maths::ClampToOne(t);
    float dot = Dot(from, to);
    // The two signs of a quaternion are the same turn; take the shorter way.
    float sign = dot < 0 ? -1.0f : 1.0f;
    dot *= sign;
    float a = 1 - t, b = t;
    if (dot < 0.9995f) {
        float angle = std::acos(dot);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    b *= sign;
    return Quaternion(a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z,
                      a * from.w + b * to.w)
        .Normalised();
}

float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    Quaternion turn = a.Inverse() * b;
    return float(2 * std::atan2(Vector3(turn.x, turn.y, turn.z).Length(), std::abs(turn.w)) / degree);
}

Vector3 Quaternion::EulerAngles() const {
    double x = this->x, y = this->y, z = this->z, w = this->w;
    double norm = x * x + y * y + z * z + w * w;
    if (norm == 0) return {};
    double sine = 2 * (w * x - y * z) / norm;
    if (std::abs(sine) > 0.9999999) {
        // Looking straight up or down: turning about y and about z are the same, so z stays 0.
        double aboutY = std::atan2(2 * (w * y - x * z), norm - 2 * (y * y + z * z));
        return {Positive(std::copysign(90 * degree, sine)), Positive(aboutY), 0};
    }
    return {Positive(std::asin(sine)), Positive(std::atan2(2 * (x * z + w * y), norm - 2 * (x * x + y * y))),
            Positive(std::atan2(2 * (x * y + w * z), norm - 2 * (x * x + z * z)))};
}

Quaternion Quaternion::Normalised() const {
    float length = std::sqrt(Dot(*this, *this));
    return length > 1e-10f ? Quaternion(x / length, y / length, z / length, w / length) : Quaternion();
}
