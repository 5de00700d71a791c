#include "engine/interface/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

namespace {

// After a second.
constexpr float speedLeft = 0.1f;

// Beyond the edge the content follows ever less, up to half the view.
float Resist(float at, float limit, float view) {
    float edge = Maths::Clamp(at, 0.0f, limit);
    float beyond = std::abs(at - edge);
    if (beyond == 0 || view <= 0) return edge;
    float shown = view / 2 * (1 - 1 / (beyond / view + 1));
    return at < edge ? edge - shown : edge + shown;
}

}  // namespace

void ScrollView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("content", content)("viewport", viewport)("horizontal", horizontal)("vertical", vertical);
    fields("inertia", inertia);
}

RectangleNode& ScrollView::Viewport() const {
    return viewport ? *viewport : *RectangleNode::Of(GetObject());
}

Vector2 ScrollView::Room() const {
    Vector2 scale(content->GetObject()->LocalScale().x, content->GetObject()->LocalScale().y);
    return Vector2::Max(Vector2::Scale(content->Size(), scale) - Viewport().Size(), {0, 0});
}

// The content may hang by any anchors, in the view or deeper.
Vector2 ScrollView::Offset() const {
    const SceneObject* object = content->GetObject();
    Rect inner = content->GetRect(), outer = Viewport().GetRect();
    Vector2 place = content->LocalPlace();
    Vector3 corner(place.x + inner.x * object->LocalScale().x,
                   place.y + (inner.y + inner.height) * object->LocalScale().y);
    const SceneObject* view = Viewport().GetObject();
    if (object->GetParent() != view) corner = view->ToLocal(object->GetParent()->ToWorld(corner));
    return {outer.x - corner.x, corner.y - (outer.y + outer.height)};
}

void ScrollView::SetOffset(Vector2 offset) {
    Vector2 move = offset - Offset();
    if (!horizontal) move.x = 0;
    if (!vertical) move.y = 0;
    if (std::abs(move.x) < 1e-3f && std::abs(move.y) < 1e-3f) return;
    content->SetOwnPosition(content->OwnPosition() + Vector2(-move.x, move.y));
    TellChange();
}

void ScrollView::TellChange() {
    Vector2 now = NormalizedPosition();
    if (std::abs(now.x - told.x) < 1e-6f && std::abs(now.y - told.y) < 1e-6f) return;
    told = now;
    onChange(now);
}

Vector2 ScrollView::NormalizedPosition() const {
    Vector2 room = Room(), offset = Offset();
    return {room.x > 0 ? offset.x / room.x : 0, room.y > 0 ? 1 - offset.y / room.y : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
    Vector2 room = Room();
    velocity = {};
    SetOffset({position.x * room.x, (1 - position.y) * room.y});
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    if (!content) return;
    isDragging = true;
    velocity = {};
    grabbed = Viewport().Frame().FromScreen(event.position);
    offsetAtGrab = lastOffset = Offset();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (!isDragging || !content) return;
    Vector2 moved = Viewport().Frame().FromScreen(event.position) - grabbed;
    Vector2 room = Room(), view = Viewport().Size();
    SetOffset(
        {Resist(offsetAtGrab.x - moved.x, room.x, view.x), Resist(offsetAtGrab.y + moved.y, room.y, view.y)});
}

void ScrollView::OnEndDrag(PointerEvent&) {
    isDragging = false;
    if (!inertia) velocity = {};
}

void ScrollView::OnDisabled() {
    isDragging = false;
    velocity = {};
}

void ScrollView::OnScroll(PointerEvent& event) {
    if (!content) return;
    Vector2 room = Room(), offset = Offset();
    float step = -event.scroll * 60;
    velocity = {};
    if (vertical) {
        SetOffset({offset.x, Maths::Clamp(offset.y + step, 0.0f, room.y)});
    } else {
        SetOffset({Maths::Clamp(offset.x + step, 0.0f, room.x), offset.y});
    }
}

void ScrollView::UpdateLate() {
    if (!content) return;
    float seconds = Time::UnscaledDelta();
    Vector2 room = Room(), offset = Offset();
    if (isDragging) {
        if (seconds > 0) velocity = Vector2::Lerp(velocity, (offset - lastOffset) / seconds, seconds * 10);
        lastOffset = offset;
        TellChange();
        return;
    }
    auto settle = [&](float at, float& speed, float limit) {
        float edge = Maths::Clamp(at, 0.0f, limit);
        if (at != edge) {
            // Back within a fifth of a second or so.
            speed = 0;
            float next = Maths::Lerp(at, edge, std::min(1.0f, seconds * 12));
            return std::abs(next - edge) < 0.5f ? edge : next;
        }
        speed *= std::pow(speedLeft, seconds);
        if (std::abs(speed) < 5) speed = 0;
        return at + speed * seconds;
    };
    SetOffset({settle(offset.x, velocity.x, room.x), settle(offset.y, velocity.y, room.y)});
    // Others may have moved the content, or changed its size.
    TellChange();
}
