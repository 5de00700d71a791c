#include "engine/interface/RectangleNode.h"

#include "engine/base/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"

void RectangleNode::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("anchorLow", anchorLow)("anchorHigh", anchorHigh)("pivot", pivot);
    fields("position", ownPosition)("size", ownSize);
}

RectangleNode* RectangleNode::Of(SceneObject* object) {
    if (auto rectangle = object->GetComponent<RectangleNode>()) return rectangle;
    auto* made = object->AddComponent<RectangleNode>();
    made->Fill();
    return made;
}

const RectangleNode* RectangleNode::Outer() const {
    const SceneObject* parent = GetObject()->GetParent();
    return parent ? parent->GetComponentInParent<RectangleNode>() : nullptr;
}

Vector2 RectangleNode::AnchorPoint(const RectangleNode& outer, Vector2 outerSize) const {
    Vector2 share = anchorLow + Vector2::Scale(pivot, anchorHigh - anchorLow) - outer.pivot;
    return Vector2::Scale(share, outerSize);
}

Vector2 RectangleNode::AnchorPoint() const {
    const RectangleNode* outer = Outer();
    return outer ? AnchorPoint(*outer, outer->Size()) : Vector2();
}

Vector2 RectangleNode::OwnPosition() const {
    if (!GetObject()->WasMoved()) return ownPosition;
    const Vector3& local = GetObject()->LocalPosition();
    return Vector2(local.x, local.y) - AnchorPoint();
}

void RectangleNode::SetOwnPosition(Vector2 position) {
    ownPosition = position;
    Vector2 local = position + AnchorPoint();
    GetObject()->PlaceByLayout({local.x, local.y, GetObject()->LocalPosition().z});
}

Vector2 RectangleNode::Size() const {
    if (isDriven) return size;
    Vector2 span = anchorHigh - anchorLow;
    if (span.x == 0 && span.y == 0) return ownSize;
    const RectangleNode* outer = Outer();
    return outer ? Vector2::Scale(span, outer->Size()) + ownSize : ownSize;
}

void RectangleNode::SetSize(Vector2 newSize) {
    ownSize = ownSize + newSize - Size();
    size = newSize;
}

Rect RectangleNode::GetRect() const {
    Vector2 now = Size();
    return {-pivot.x * now.x, -pivot.y * now.y, now.x, now.y};
}

void RectangleNode::Fill() {
    anchorLow = {0, 0};
    anchorHigh = {1, 1};
    ownPosition = ownSize = {0, 0};
}

void RectangleNode::WorldCorners(Vector3 (&corners)[4]) const {
    Rect rect = GetRect();
    const Matrix4x4& place = GetObject()->LocalToWorld();
    corners[0] = place.TransformPoint({rect.x, rect.y});
    corners[1] = place.TransformPoint({rect.x, rect.y + rect.height});
    corners[2] = place.TransformPoint({rect.x + rect.width, rect.y + rect.height});
    corners[3] = place.TransformPoint({rect.x + rect.width, rect.y});
}

WidgetFrame RectangleNode::Frame() const {
    return Canvas::FrameOf(*GetObject(), Canvas::Of(GetObject()));
}
