#include "sdk/Scripts/Map/GraphNode.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"

std::uint32_t GraphNode::Area() const {
    if (!isWalkable) return 0;
    PathGrid::Graph& graph = *PathGrid::Active();
    // The lowest number among the joined cells is theirs.
    int lowest = nodeIndex;
    std::vector<int> open{nodeIndex};
    std::vector<bool> isMet(graph.Cells().size());
    isMet[std::size_t(nodeIndex)] = true;
    while (!open.empty()) {
        int x = open.back() % graph.Width(), z = open.back() / graph.Width();
        open.pop_back();
        for (const GraphNode* next :
             {graph.At(x - 1, z), graph.At(x + 1, z), graph.At(x, z - 1), graph.At(x, z + 1)}) {
            if (!next || !next->isWalkable || isMet[std::size_t(next->nodeIndex)]) continue;
            isMet[std::size_t(next->nodeIndex)] = true;
            lowest = std::min(lowest, next->nodeIndex);
            open.push_back(next->nodeIndex);
        }
    }
    return std::uint32_t(lowest) + 1;
}

void GraphNode::SetPenalty(std::uint32_t value) {
    if (value > 0xFFFFFF) {
        Log::Warning("A cell's penalty is suspiciously high, it may have been negative: " +
                     std::to_string(value));
    }
    penalty = value;
}

void GraphNode::SetOwner(MapObject* object) {
    mapObject = object;
    SetPenalty(object ? std::uint32_t(object->Penalty) : 0);
}

// Rings know their objects, so only those of this cell are asked. Of two the one that came first counts.
MapObject* GraphNode::GetMapObjectBySafetyNode() const {
    std::vector<MapObject*> houses;
    for (const Ref<MapObject>& object : SafetyZones) {
        if (object && object->IsOf(EntityCategory::House)) houses.push_back(object);
    }
    if (houses.size() < 2) return houses.empty() ? nullptr : houses.front();
    const std::vector<MapObject*>& all = MapObject::ObjectList();
    auto first = std::find_first_of(all.begin(), all.end(), houses.begin(), houses.end());
    return first == all.end() ? nullptr : *first;
}

MapObject* GraphNode::GetHouse() const {
    bool isHouse = mapObject && mapObject->IsOf(EntityCategory::House);
    return isHouse ? mapObject.Get() : GetMapObjectBySafetyNode();
}

GraphNode* GraphNode::GetNeighboor(Direction direction) const {
    PathGrid::Graph* graph = PathGrid::Active();
    if (!graph) return nullptr;
    const int steps[] = {-graph->Width(), graph->Width(), 1, -1};
    int index = nodeIndex + steps[int(direction)];
    bool isThere = index >= 0 && index < int(graph->Cells().size());
    return isThere ? &graph->Cells()[std::size_t(index)] : nullptr;
}
