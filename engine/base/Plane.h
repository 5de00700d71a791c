#pragma once

#include <optional>

#include "engine/base/Ray.h"

struct Plane {
    Vector3 normal = Vector3::Up();
    // Of the origin from the plane, along the normal.
    float distance = 0;

    Plane() = default;
    Plane(const Vector3& normal, const Vector3& point)
        : normal(normal.Normalised()), distance(-Vector3::Dot(this->normal, point)) {}

    constexpr float DistanceTo(const Vector3& point) const { return Vector3::Dot(normal, point) + distance; }

    // How far along the ray the plane is met; none when the ray runs beside it or away from it.
    std::optional<float> Raycast(const Ray& ray) const {
        float approach = Vector3::Dot(ray.direction, normal);
        if (std::abs(approach) < 1e-7f) return std::nullopt;
        float along = -DistanceTo(ray.origin) / approach;
        if (along < 0) return std::nullopt;
        return along;
    }
};
