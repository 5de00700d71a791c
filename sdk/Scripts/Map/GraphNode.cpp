#include "sdk/Scripts/Map/GraphNode.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"

void GraphNode::SetWalkable(bool value) {
    if (Walkable() == value) return;
    SetBits(0, 1, value);
    PathGrid::ForgetAreas();
}

std::uint32_t GraphNode::Area() const {
    PathGrid::FindAreas();
    return Bits(1, 17);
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
