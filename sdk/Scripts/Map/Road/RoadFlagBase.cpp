#include "sdk/Scripts/Map/Road/RoadFlagBase.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Road/RoadNetwork.h"

namespace {

constexpr float height = 0.6f;

bool IsOnTown() {
    auto background = WindowBackground::Instance();
    return background && background->IsAlone(Pointer::Position());
}

}  // namespace

void RoadFlagBase::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("defaultPosition", defaultPosition);
}

void RoadFlagBase::OnEnabled() {
    EndDrag();
    auto camera = GameCamera::instance();
    if (!camera) return;
    camera->onTryObjectDrag.Add(this, &RoadFlagBase::Drag);
    camera->onDragEnd.Add(this, &RoadFlagBase::EndDrag);
}

void RoadFlagBase::OnDisabled() {
    auto camera = GameCamera::instance();
    if (!camera) return;
    camera->onTryObjectDrag.Remove(this, &RoadFlagBase::Drag);
    camera->onDragEnd.Remove(this, &RoadFlagBase::EndDrag);
}

void RoadFlagBase::Drag(Ref<SceneObject>& dragged) {
    auto road = Road();
    if (!road || !RoadNetwork::EditMode() || dragged) return;
    dragged = GetObject();
    Vector3 point = GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position());
    if (lastMousePosition == Vector3()) {
        lastMousePosition = point;
        isIgnored = !IsOnTown();
    }
    if (isIgnored || Vector3::Distance(point, lastMousePosition) < road->CellWidth / 2) return;
    lastMousePosition = point;
    hasPainted = true;
    road->AddPoint(std::make_shared<RoadPoint>(point, road.Get()), false);
}

void RoadFlagBase::EndDrag() {
    lastMousePosition = {};
    isIgnored = hasPainted = false;
}

void RoadFlagBase::MoveToDefault() {
    MoveTo(defaultPosition);
}

void RoadFlagBase::MoveToCenter() {
    MoveTo({});
}

void RoadFlagBase::MoveTo(const Vector3& offset) {
    auto road = Road();
    if (!road || !road->CurrentPoint) return;
    GetObject()->SetPosition(road->CurrentPoint->PointToWorld3D() + offset + Vector3(0, height, 0));
}
