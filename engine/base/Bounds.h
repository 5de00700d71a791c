#pragma once

#include <optional>

#include "engine/base/Ray.h"

// A box along the axes.
struct Bounds {
    Vector3 center;
    // Half of the size.
    Vector3 extents;

    constexpr Bounds() = default;
    constexpr Bounds(const Vector3& center, const Vector3& size) : center(center), extents(size * 0.5f) {}
    static constexpr Bounds FromCorners(const Vector3& low, const Vector3& high) {
        return {(low + high) * 0.5f, high - low};
    }

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    // 0 to 7.
    constexpr Vector3 Corner(int index) const {
        return center + Vector3(index & 1 ? extents.x : -extents.x, index & 2 ? extents.y : -extents.y,
                                index & 4 ? extents.z : -extents.z);
    }

    constexpr void Include(const Vector3& point) {
        *this = FromCorners(Vector3::Min(Min(), point), Vector3::Max(Max(), point));
    }
    constexpr void Include(const Bounds& other) {
        *this = FromCorners(Vector3::Min(Min(), other.Min()), Vector3::Max(Max(), other.Max()));
    }
    constexpr void Expand(float amount) { extents += Vector3(amount, amount, amount) * 0.5f; }

    bool Contains(const Vector3& point) const {
        return std::abs(point.x - center.x) <= extents.x && std::abs(point.y - center.y) <= extents.y &&
               std::abs(point.z - center.z) <= extents.z;
    }
    // How far along the ray the box begins, 0 or less when the ray starts inside; none when it misses.
    std::optional<float> IntersectRay(const Ray& ray) const;
};
