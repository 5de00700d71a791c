#include "sdk/Scripts/Map/Road/RoadPoint.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/RoadBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

// A place halfway between two centres belongs to the one nearer to the network's object.
float Snap(float distance, float size) {
    float steps = std::ceil(std::abs(distance) / size - 0.5f);
    return std::nearbyint(std::copysign(steps * size, distance) * 10) / 10;
}

}  // namespace

RoadPoint::RoadPoint(const Vector3& position, RoadBase* road) : Road(road) {
    SetPointToWorld3D(position);
    Point = {Snap(Point.x, road->CellWidth), Snap(Point.y, road->CellHeight)};
}

RoadPoint::RoadPoint(Vector2 point, RoadBase* road) : Road(road), Point(point) {}

void RoadPoint::Fields(FieldVisitor& fields) {
    fields("Point", Point)("IsCross", IsCross)("NotDeleted", NotDeleted)("Type", Type);
}

void RoadPointSettings::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Type", Type)("sprite", sprite);
    fields("rotateRight", rotateRight)("rotateLeft", rotateLeft)("flipX", flipX)("flipY", flipY);
}

// ---- Where it is ----

Vector2 RoadPoint::PointToWorld() const {
    Vector3 origin = Road->GetObject()->LocalPosition();
    return Vector2(origin.x, origin.z) + Point;
}

Vector3 RoadPoint::PointToWorld3D() const {
    Vector2 place = PointToWorld();
    return {place.x, 0, place.y};
}

void RoadPoint::SetPointToWorld3D(const Vector3& position) {
    Vector3 distance = position - Road->GetObject()->LocalPosition();
    Point = {distance.x, distance.z};
}

Rect RoadPoint::GetPointRect() const {
    Vector2 size(Road->CellWidth, Road->CellHeight);
    return {Point - size / 2, size};
}

Rect RoadPoint::GetPointWorldRect() const {
    Rect place = GetPointRect();
    return {place.Min() + PointToWorld() - Point, place.Size()};
}

Bounds RoadPoint::Box() const {
    return {PointToWorld3D(), {Road->CellWidth, 1, Road->CellHeight}};
}

// ---- What it lies on ----

std::vector<GraphNode*> RoadPoint::GetPointNodes() const {
    return Map::GetNodes(Box());
}

bool RoadPoint::NodesContainPoint(const RoadPoint& other) const {
    if (!GetPointWorldRect().Overlaps(other.GetPointWorldRect())) return false;
    Bounds own = Box(), its = other.Box();
    Vector3 low = Vector3::Max(own.Min(), its.Min()), high = Vector3::Min(own.Max(), its.Max());
    return !Map::GetNodes(Bounds::FromCorners(low, high)).empty();
}

bool RoadPoint::NodesContainPoint(Vector2 point, RoadBase* road) const {
    std::vector<GraphNode*> own = GetPointNodes();
    return std::ranges::all_of(RoadPoint(point, road).GetPointNodes(),
                               [&](GraphNode* node) { return Extensions::Contains(own, node); });
}

bool RoadPoint::IsAvailible(const MapObject* ignored) const {
    std::vector<GraphNode*> nodes = GetPointNodes();
    // A part of it may lie beside the grid.
    if (float(nodes.size()) < Road->CellWidth * Road->CellHeight) return false;
    // Buildings may stand on footpaths, but no new road leads through them.
    bool isLaid = Road->HavePoint(Point);
    return std::ranges::all_of(nodes, [&](const GraphNode* node) {
        bool isPlain = node->Tag() == GroundTag::Plain;
        bool isTaken = node->mapObject && node->mapObject != ignored;
        if (isTaken && (isPlain || (node->Tag() == GroundTag::Footpath && !isLaid))) return false;
        if (isPlain && node->area == -1) return false;
        if (!node->Walkable() || !AreaManager::GetUnlocked(node->area)) return false;
        return node->area != -1 || Road->HaveNeiberhoods(*this);
    });
}
