#pragma once

#include "engine/base/Color.h"
#include "engine/base/Rect.h"

class Painter;

// Lines on the screen, for views that help to find faults.
class GUIHelper {
public:
    explicit GUIHelper(Painter& painter) : painter(painter) {}

    // Until the group ends, points count from the corner of this area and nothing is drawn outside it.
    void BeginGroup(const Rect& position);
    void EndGroup();
    void DrawLine(Vector2 pointA, Vector2 pointB, const Color& color);

    // Cuts the segment down to its part in the rectangle. False, and nothing is cut, when there is none.
    static bool segment_rect_intersection(const Rect& bounds, Vector2& p1, Vector2& p2);

private:
    static bool clip_test(float p, float q, float& u1, float& u2);

    Painter& painter;
    bool clippingEnabled = false;
    Rect clippingBounds;
    Vector2 corner;
};
