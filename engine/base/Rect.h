#pragma once

#include "engine/base/Vector2.h"

struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    constexpr Rect(Vector2 position, Vector2 size) : Rect(position.x, position.y, size.x, size.y) {}
    static constexpr Rect FromCorners(Vector2 low, Vector2 high) { return {low, high - low}; }

    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }

    // The lower edges belong to the rectangle, the upper ones do not.
    constexpr bool Contains(Vector2 point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    // Touching edges do not overlap.
    constexpr bool Overlaps(const Rect& other) const {
        return other.x + other.width > x && other.x < x + width && other.y + other.height > y &&
               other.y < y + height;
    }
    // What both have; of no size when they don't overlap.
    constexpr Rect Common(const Rect& other) const {
        Vector2 low = Vector2::Max(Min(), other.Min());
        return FromCorners(low, Vector2::Max(low, Vector2::Min(Max(), other.Max())));
    }
    constexpr bool operator==(const Rect&) const = default;
};

// How far something reaches in from each side of a rectangle.
struct Edges {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    // What the two sides of each direction take together.
    constexpr Vector2 Size() const { return {left + right, top + bottom}; }
};
