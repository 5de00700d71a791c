#pragma once

#include "engine/base/Vector3.h"

struct Ray {
    Vector3 origin;
    Vector3 direction = Vector3::Forward();

    Ray() = default;
    Ray(const Vector3& origin, const Vector3& direction)
        : origin(origin), direction(direction.Normalised()) {}

    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};
