#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Zones/AreaManager.h"

// Who stands on which cells, and who may.
namespace {

using Graph = PathGrid::Graph;

bool IsWritten(const MapObject* object) {
    return object->Data() && !object->IsDynamic();
}

void Release(MapObject* object) {
    for (GraphNode* node : object->Nodes) {
        if (node->mapObject == object) node->SetOwner(nullptr);
    }
}

struct Corner {
    int x, z;
};

// The rectangle that the cells span.
struct Span {
    Corner low, high;

    explicit Span(const Map::Nodes& nodes) {
        int width = PathGrid::Active()->Width();
        auto [first, last] = std::ranges::minmax_element(nodes, {}, &GraphNode::nodeIndex);
        low = {(*first)->nodeIndex % width, (*first)->nodeIndex / width};
        high = {(*last)->nodeIndex % width, (*last)->nodeIndex / width};
    }
};

// Once round the rectangle, a cell outside of it. The visitor gets the cell, or none beside the grid, and the
// one that it faces outwards.
template <class Visitor>
void WalkRing(const Span& span, Visitor visit) {
    constexpr Corner steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    const int lengths[] = {span.high.x - span.low.x + 3, span.high.z - span.low.z + 3};
    Corner at{span.low.x - 1, span.low.z - 1};
    for (int side = 0; side < 4; ++side) {
        Corner along = steps[(side + 1) % 4], outward = steps[side];
        for (int i = 0; i < lengths[side % 2]; ++i) {
            if (i > 0) at = {at.x + along.x, at.z + along.z};
            visit(Map::GetNode(at.x, at.z), Map::GetNode(at.x + outward.x, at.z + outward.z));
        }
    }
}

bool IsInForeignRing(const MapObject* object, const GraphNode* node) {
    return std::ranges::any_of(node->SafetyZones, [&](const Ref<MapObject>& other) {
        return other && (other != object || node->SafetyZones.size() > 1);
    });
}

template <class Test>
Vector3 NearestGround(const Vector3& point, Test serves) {
    Graph* graph = PathGrid::Active();
    const GraphNode* below = graph ? graph->At(point) : nullptr;
    if (!below) return point;
    // Those that make way for one building don't end up in one spot.
    Vector3 offset = point - below->position;
    const GraphNode* nearest = graph->Nearest(point, [&](const GraphNode& node) {
        bool isOpen = node.area == below->area || AreaManager::GetAvailable(node.area);
        return isOpen && node.Walkable() && node.Tag() != GroundTag::Road && !node.mapObject &&
               serves(node.position + offset);
    });
    return nearest ? nearest->position + offset : point;
}

float Snap(float value, float size) {
    bool isOdd = int(std::ceil(size)) % 2 != 0;
    return isOdd ? std::floor(value) + 0.5f : float(RoundEven(value));
}

}  // namespace

// ---- Set-up ----

void Map::InitNav() {
    Graph* graph = PathGrid::Active();
    if (!graph) return Log::Error("The town has no grid to build on");
    sceneBounds = Bounds(graph->Center(), {2.0f * float(graph->Width()), 2, 2.0f * float(graph->Depth())});
    if (MapBorders) {
        const SceneObject* object = MapBorders->GetObject();
        onGridUpdate(object->Position() + MapBorders->center, int(MapBorders->size.x),
                     int(MapBorders->size.z), std::fmod(object->Rotation().EulerAngles().y + 360, 360.0f));
    } else {
        onGridUpdate(sceneBounds.center, int(sceneBounds.Size().x), int(sceneBounds.Size().z), 0);
    }
}

GraphNode* Map::GetNode(int x, int z) {
    Graph* graph = PathGrid::Active();
    return graph ? graph->At(x, z) : nullptr;
}

Map::Nodes Map::GetNodes(const Bounds& box) {
    Graph* graph = PathGrid::Active();
    return graph ? graph->In(box) : Nodes();
}

void Map::Clear() {
    if (Graph* graph = PathGrid::Active()) {
        for (GraphNode& node : graph->Cells()) node.SetOwner(nullptr);
    }
}

void Map::ApplyTownUnitsToGrid(const MapObject* exclude) {
    if (!PathGrid::Active()) return Log::Error("No nodes found.");
    Clear();
    for (MapObject* object : MapObject::ObjectList()) {
        if (IsWritten(object)) ApplyNavArea(object->BoundingBoxCeiled(), object, object != exclude);
    }
}

// ---- Writing ----

void Map::ApplyNavArea(Bounds box, MapObject* object, bool isOverriding, bool forceClear) {
    Graph* graph = PathGrid::Active();
    if (!graph) return;
    box.extents += Vector3(0.05f, 0, 0.05f);
    bool isPassing = false;
    if (object) {
        OnApplyNavArea(object);
        isPassing = !IsWritten(object);
        if (isPassing && !forceClear) return;
    }
    Nodes nodes = graph->In(box);
    if (nodes.empty()) return;
    if (object) Release(object);
    Nodes written;
    for (GraphNode* node : nodes) {
        if (node->mapObject && !isOverriding) continue;
        node->SetOwner(object);
        written.push_back(node);
    }
    if (!object || isPassing) return;
    object->Nodes = nodes;
    if (!object->UseSafety()) return;
    for (GraphNode* node : object->SafetyNodes) std::erase(node->SafetyZones, object);
    object->SafetyNodes.clear();
    object->BonusNodes.clear();
    if (written.empty()) return;
    WalkRing(Span(written), [object](GraphNode* node, GraphNode* outer) {
        if (outer) object->BonusNodes.push_back(outer);
        if (!node || Extensions::Contains(object->SafetyNodes, node)) return;
        object->BonusNodes.push_back(node);
        object->SafetyNodes.push_back(node);
        node->SafetyZones.emplace_back(object);
    });
}

Map::Nodes Map::GetSafetyNodes(const Bounds& box) {
    Nodes ring;
    Nodes nodes = GetNodes(box);
    if (nodes.empty()) return ring;
    WalkRing(Span(nodes), [&ring](GraphNode* node, GraphNode*) {
        if (node) Extensions::AddOnce(ring, node);
    });
    return ring;
}

// ---- Who may stand where ----

bool Map::NodeIsAvailable(const MapObject* object, const GraphNode* node) {
    if (!AreaManager::GetAvailable(node->area)) return false;
    if (object->IsPlacing(EntityCategory::Fence)) return node->GetHouse();
    if (node->IsRoadOrSidewalk()) return false;
    if (object->NodeIsAvailable) return object->NodeIsAvailable(object, object->Entity()->EntityData(), node);
    if (!node->Walkable() || IsInForeignRing(object, node)) return false;
    return !node->mapObject || node->mapObject == object;
}

bool Map::NodeIsAvailableDefault(const MapObject* object, const GraphNode* node) {
    if (!node->Walkable()) return false;
    if (!object->IsOf(EntityCategory::Road) && IsInForeignRing(object, node)) return false;
    return !node->mapObject || node->mapObject == object;
}

// All of its footprint, which may reach beyond the grid.
bool Map::AreFree(const MapObject* object, const Nodes& nodes) {
    const Vector3& size = object->MapSize();
    return int(nodes.size()) == int(size.x) * int(size.z) &&
           std::ranges::all_of(nodes,
                               [object](const GraphNode* node) { return NodeIsAvailable(object, node); });
}

bool Map::CheckFreeSpace(const MapObject* object, const Vector3& position) {
    return object->View() && AreFree(object, GetNodes(object->BoundingBoxCeiledFor(position)));
}

bool Map::FindFreeSpace(const MapObject* object, const Vector3& position, Vector3& result, int radius) {
    const Vector3& size = object->MapSize();
    Vector3 start = SnapToNavGrid(position, size);
    result = start;
    if (CheckFreeSpace(object, start)) return true;
    if (radius <= 0) radius = std::clamp(int(std::max(size.x, size.y)) - 1, 1, 4);
    auto isFree = [&](int x, int z) {
        Vector3 place = start + Vector3(float(x), 0, float(z));
        if (!CheckFreeSpace(object, place)) return false;
        result = place;
        return true;
    };
    // Each side of a ring from its middle, first one way, then the other.
    auto isSideFree = [&](int side, int ring, bool isAlongX) {
        for (int way : {1, -1}) {
            for (int along = 0; along <= ring; ++along) {
                if (isAlongX ? isFree(along * way, side) : isFree(side, along * way)) return true;
            }
        }
        return false;
    };
    for (int ring = 1; ring <= radius; ++ring) {
        for (bool isAlongX : {true, false}) {
            if (isSideFree(-ring, ring, isAlongX) || isSideFree(ring, ring, isAlongX)) return true;
        }
    }
    return false;
}

bool Map::IsHidden(const Vector3& point) {
    Ref<MapSimple> map = MapSimple::instance();
    return map && std::ranges::any_of(map->GetObjects(point, 0), [](const IMapObject* object) {
               return dynamic_cast<const MapObject*>(object);
           });
}

Vector3 Map::FindFreeGround(const Vector3& point) {
    return NearestGround(point, [](const Vector3&) { return true; });
}

Vector3 Map::FindOpenGround(const Vector3& point) {
    return NearestGround(point, [](const Vector3& place) { return !IsHidden(place); });
}

Vector3 Map::SnapToNavGrid(const Vector3& position, const Vector3& size) {
    return {Snap(position.x, size.x), 0, Snap(position.z, size.z)};
}

Vector3 Map::SnapToNavGrid(MapObject* object) {
    if (!object) return {};
    Vector3 place = SnapToNavGrid(object->GetObject()->Position(), object->MapSize());
    object->GetObject()->SetPosition(place);
    return place;
}

void Map::CutCorners(Nodes& nodes) {
    if (nodes.empty()) return;
    auto count = std::ptrdiff_t(nodes.size());
    auto side = std::ptrdiff_t(std::sqrt(double(count)));
    nodes.pop_back();
    for (std::ptrdiff_t place : {count - side, side - 1, std::ptrdiff_t(0)}) {
        if (place >= 0 && place < std::ptrdiff_t(nodes.size())) nodes.erase(nodes.begin() + place);
    }
}
