#include "sdk/Scripts/Map/PathGrid.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/PathSearch.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

bool PathRules::HasTag(const GraphNode* node) const {
    // Rails and water beside a road don't widen it.
    return node && node->Walkable() && (tags.empty() || Extensions::Contains(tags, node->Tag()));
}

bool PathRules::Allow(const GraphNode& node) const {
    bool isOnWay = strayCost >= 0 || HasTag(&node);
    if (!node.Walkable() || !isOnWay || (isAllowed && !isAllowed(node))) return false;
    if (!keepsInside) return true;
    using enum Direction;
    auto isInside = [&](const GraphNode* middle) {
        return HasTag(middle) && HasTag(middle->GetNeighboor(LEFT)) && HasTag(middle->GetNeighboor(RIGHT));
    };
    // The rows beside it count, too: else ways would cut the inner corner of a bend.
    return isInside(&node) && isInside(node.GetNeighboor(UP)) && isInside(node.GetNeighboor(DOWN));
}

std::int64_t PathRules::ExtraCost(const GraphNode& node) const {
    if (!Allow(node)) return -1;
    return std::int64_t(node.Penalty()) + (HasTag(&node) ? 0 : strayCost);
}

void PathGrid::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("width", width)("depth", depth)("blocked", blocked);
}

void PathGrid::OnWake() {
    instance.TakeLatest(this);
    graph.Build(GetObject()->Position(), width, depth);
    for (const Rect& place : blocked) {
        Vector3 corner(place.x, 0, place.y);
        Bounds box = Bounds::FromCorners(corner, corner + Vector3(place.width, 0, place.height));
        for (GraphNode* node : graph.In(box)) {
            node->SetWalkable(false);
            // Nothing is put there either, not even what may stand anywhere else.
            node->SetTag(GroundTag::Road);
        }
    }
}

std::vector<GraphNode*> PathGrid::FindPath(const Vector3& from, const Vector3& to, const PathRules& rules) {
    std::vector<GraphNode*> path;
    if (!instance) return path;
    Graph& graph = instance->graph;
    auto serves = [&](const GraphNode& node) { return rules.Allow(node); };
    GraphNode* start = graph.Nearest(from, serves);
    GraphNode* end = graph.Nearest(to, serves);
    if (!start || !end) return path;
    auto cost = [&](int cell) { return rules.ExtraCost(graph.Cells()[std::size_t(cell)]); };
    for (int cell : SearchPath(graph.Width(), graph.Depth(), start->nodeIndex, end->nodeIndex, cost))
        path.push_back(&graph.Cells()[std::size_t(cell)]);
    return path;
}
