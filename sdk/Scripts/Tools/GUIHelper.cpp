#include "sdk/Scripts/Tools/GUIHelper.h"

#include <algorithm>

#include "engine/view/Painter.h"

void GUIHelper::BeginGroup(const Rect& position) {
    clippingEnabled = true;
    clippingBounds = {0, 0, position.width, position.height};
    corner = {position.x, position.y};
}

void GUIHelper::EndGroup() {
    clippingEnabled = false;
    corner = {};
}

void GUIHelper::DrawLine(Vector2 pointA, Vector2 pointB, const Color& color) {
    if (clippingEnabled && !segment_rect_intersection(clippingBounds, pointA, pointB)) return;
    painter.Line(corner + pointA, corner + pointB, 1, color);
}

bool GUIHelper::segment_rect_intersection(const Rect& bounds, Vector2& p1, Vector2& p2) {
    Vector2 way = p2 - p1;
    // The shares of the way at which the segment enters and leaves the rectangle.
    float enter = 0, leave = 1;
    bool isInside = clip_test(-way.x, p1.x - bounds.x, enter, leave) &&
                    clip_test(way.x, bounds.x + bounds.width - p1.x, enter, leave) &&
                    clip_test(-way.y, p1.y - bounds.y, enter, leave) &&
                    clip_test(way.y, bounds.y + bounds.height - p1.y, enter, leave);
    if (!isInside) return false;
    if (leave < 1) p2 = p1 + way * leave;
    if (enter > 0) p1 = p1 + way * enter;
    return true;
}

// One edge: `p` is how fast the segment leaves through it, `q` how far inside it begins.
bool GUIHelper::clip_test(float p, float q, float& u1, float& u2) {
    if (p == 0) return q >= 0;
    float crossing = q / p;
    if (p < 0) {
        if (crossing > u2) return false;
        u1 = std::max(u1, crossing);
    } else {
        if (crossing < u1) return false;
        u2 = std::min(u2, crossing);
    }
    return true;
}
