#include "engine/interface/ScrollRect.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Mathf.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

void ScrollRect::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("content", content)("viewport", viewport)("horizontal", horizontal)("vertical", vertical);
    fields("deceleration", deceleration);
}

RectTransform& ScrollRect::Viewport() const {
    return viewport ? *viewport : *RectTransform::Of(GetObject());
}

Vector2 ScrollRect::Room() const {
    Vector2 more = content->Size() - Viewport().Size();
    return {std::max(0.0f, more.x), std::max(0.0f, more.y)};
}

Vector2 ScrollRect::Offset() const {
    return {-content->anchoredPosition.x, content->anchoredPosition.y};
}

void ScrollRect::SetOffset(Vector2 offset) {
    if (!horizontal) offset.x = Offset().x;
    if (!vertical) offset.y = Offset().y;
    if (offset == Offset()) return;
    content->anchoredPosition = {-offset.x, offset.y};
    onValueChanged(NormalizedPosition());
}

Vector2 ScrollRect::NormalizedPosition() const {
    Vector2 room = Room(), offset = Offset();
    return {room.x > 0 ? offset.x / room.x : 0, room.y > 0 ? 1 - offset.y / room.y : 1};
}

void ScrollRect::SetNormalizedPosition(Vector2 position) {
    Vector2 room = Room();
    velocity = {};
    SetOffset({position.x * room.x, (1 - position.y) * room.y});
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
    isDragging = true;
    velocity = {};
    lastPosition = event.position;
}

void ScrollRect::OnDrag(PointerEvent& event) {
    float unit = GetObject()->Scale().x;
    Vector2 moved = (event.position - lastPosition) / (unit > 0 ? unit : 1);
    lastPosition = event.position;
    Vector2 room = Room(), offset = Offset();
    Vector2 step{-moved.x, moved.y};
    // Beyond the edge the content follows the finger half as far.
    auto resist = [](float at, float by, float limit) {
        return (at < 0 && by < 0) || (at > limit && by > 0) ? by / 2 : by;
    };
    SetOffset({offset.x + resist(offset.x, step.x, room.x), offset.y + resist(offset.y, step.y, room.y)});
    if (Time::Delta() > 0) velocity = Vector2::Lerp(velocity, step / Time::Delta(), 0.4f);
}

void ScrollRect::OnEndDrag(PointerEvent&) {
    isDragging = false;
}

void ScrollRect::OnScroll(PointerEvent& event) {
    Vector2 room = Room(), offset = Offset();
    float step = -event.scroll * 60;
    if (vertical) {
        SetOffset({offset.x, Mathf::Clamp(offset.y + step, 0.0f, room.y)});
    } else {
        SetOffset({Mathf::Clamp(offset.x + step, 0.0f, room.x), offset.y});
    }
}

void ScrollRect::LateUpdate() {
    if (isDragging || !content) return;
    float seconds = Time::UnscaledDelta();
    Vector2 room = Room(), offset = Offset();
    auto settle = [seconds, this](float at, float& speed, float limit) {
        float edge = Mathf::Clamp(at, 0.0f, limit);
        if (at != edge) {
            // Back to the edge within a fifth of a second or so.
            speed = 0;
            float next = Mathf::Lerp(at, edge, std::min(1.0f, seconds * 12));
            return std::abs(next - edge) < 0.5f ? edge : next;
        }
        speed *= std::pow(deceleration, seconds);
        if (std::abs(speed) < 5) speed = 0;
        return at + speed * seconds;
    };
    SetOffset({settle(offset.x, velocity.x, room.x), settle(offset.y, velocity.y, room.y)});
}
