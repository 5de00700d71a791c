#include "engine/interface/RectTransform.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void RectTransform::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("anchorMin", anchorMin)("anchorMax", anchorMax)("pivot", pivot);
    fields("position", anchoredPosition)("size", sizeDelta);
}

RectTransform* RectTransform::Of(SceneObject* object) {
    auto* rectangle = object->GetComponent<RectTransform>();
    return rectangle ? rectangle : object->AddComponent<RectTransform>();
}

void RectTransform::SetSize(Vector2 newSize) {
    sizeDelta = sizeDelta + newSize - size;
    size = newSize;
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

bool RectTransform::Contains(Vector2 screenPoint) const {
    Vector3 local = GetObject()->ToLocal(Vector3(screenPoint));
    return GetRect().Contains({local.x, local.y});
}
