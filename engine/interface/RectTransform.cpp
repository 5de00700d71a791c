#include "engine/interface/RectTransform.h"

#include "engine/base/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"

void RectTransform::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("anchorMin", anchorMin)("anchorMax", anchorMax)("pivot", pivot);
    fields("position", anchoredPosition)("size", sizeDelta);
}

RectTransform* RectTransform::Of(SceneObject* object) {
    if (auto* rectangle = object->GetComponent<RectTransform>()) return rectangle;
    auto* made = object->AddComponent<RectTransform>();
    made->Fill();
    return made;
}

const RectTransform* RectTransform::Outer() const {
    const SceneObject* parent = GetObject()->GetParent();
    return parent ? parent->GetComponentInParent<RectTransform>() : nullptr;
}

Vector2 RectTransform::AnchorPoint(const RectTransform& outer, Vector2 outerSize) const {
    Vector2 share = anchorMin + Vector2::Scale(pivot, anchorMax - anchorMin) - outer.pivot;
    return Vector2::Scale(share, outerSize);
}

Vector2 RectTransform::AnchorPoint() const {
    const RectTransform* outer = Outer();
    return outer ? AnchorPoint(*outer, outer->Size()) : Vector2();
}

Vector2 RectTransform::AnchoredPosition() const {
    if (!GetObject()->WasMoved()) return anchoredPosition;
    const Vector3& local = GetObject()->LocalPosition();
    return Vector2(local.x, local.y) - AnchorPoint();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
    anchoredPosition = position;
    Vector2 local = position + AnchorPoint();
    GetObject()->PlaceByLayout({local.x, local.y, GetObject()->LocalPosition().z});
}

Vector2 RectTransform::Size() const {
    if (isDriven) return size;
    Vector2 span = anchorMax - anchorMin;
    if (span.x == 0 && span.y == 0) return sizeDelta;
    const RectTransform* outer = Outer();
    return outer ? Vector2::Scale(span, outer->Size()) + sizeDelta : sizeDelta;
}

void RectTransform::SetSize(Vector2 newSize) {
    sizeDelta = sizeDelta + newSize - Size();
    size = newSize;
}

Rect RectTransform::GetRect() const {
    Vector2 now = Size();
    return {-pivot.x * now.x, -pivot.y * now.y, now.x, now.y};
}

void RectTransform::Fill() {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    anchoredPosition = sizeDelta = {0, 0};
}

void RectTransform::WorldCorners(Vector3 (&corners)[4]) const {
    Rect rect = GetRect();
    const Matrix4x4& place = GetObject()->LocalToWorld();
    corners[0] = place.TransformPoint({rect.x, rect.y});
    corners[1] = place.TransformPoint({rect.x, rect.y + rect.height});
    corners[2] = place.TransformPoint({rect.x + rect.width, rect.y + rect.height});
    corners[3] = place.TransformPoint({rect.x + rect.width, rect.y});
}

WidgetFrame RectTransform::Frame() const {
    return Canvas::FrameOf(*GetObject(), Canvas::Of(GetObject()));
}

bool RectTransform::Contains(Vector2 screenPoint) const {
    return GetRect().Contains(Frame().FromScreen(screenPoint));
}
