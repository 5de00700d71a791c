#pragma once

#include "engine/base/Rect.h"

// Where a widget lies on the screen: its pivot, and where one of its units to the right and one upwards lead.
struct WidgetFrame {
    Vector2 origin;
    Vector2 right{1, 0};
    Vector2 up{0, 1};

    Vector2 ToScreen(Vector2 local) const { return origin + right * local.x + up * local.y; }
    // Far away for a widget that is seen from the side or has no size.
    Vector2 FromScreen(Vector2 point) const {
        float area = Vector2::Cross(right, up);
        if (area == 0) return {1e9f, 1e9f};
        Vector2 way = point - origin;
        return {Vector2::Cross(way, up) / area, Vector2::Cross(right, way) / area};
    }
    bool IsUpright() const { return right.y == 0 && up.x == 0; }
    // What encloses this part of the widget.
    Rect Around(const Rect& local) const {
        Vector2 a = ToScreen(local.Min()), c = ToScreen(local.Max());
        Vector2 b = ToScreen({local.x, local.y + local.height}),
                d = ToScreen({local.x + local.width, local.y});
        return Rect::FromCorners(Vector2::Min(Vector2::Min(a, b), Vector2::Min(c, d)),
                                 Vector2::Max(Vector2::Max(a, b), Vector2::Max(c, d)));
    }
};
