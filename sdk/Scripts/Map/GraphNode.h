#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector3.h"

class MapObject;

// One cell further: towards -z, +z, +x, -x.
enum class Direction { UP, DOWN, LEFT, RIGHT };

// What the road networks make of a cell.
enum class GroundTag { Plain, Road, Sidewalk, Footpath };
template <>
inline constexpr auto enumMembers<GroundTag> =
    Members<GroundTag>({{"Plain", 0}, {"Road", 1}, {"Sidewalk", 2}, {"Footpath", 3}});

// One cell of the town's ground.
class GraphNode {
public:
    int nodeIndex = -1;
    Vector3 position;
    // Who stands on it.
    Ref<MapObject> mapObject;
    // Number of the map area that it belongs to; -1 is none.
    int area = -1;
    // Whose ring of free ground it is part of.
    std::vector<Ref<MapObject>> SafetyZones;

    bool Walkable() const { return isWalkable; }
    void SetWalkable(bool value) { isWalkable = value; }
    // Cells of one number are joined by ways; 0 can't be walked on. Looks at all of them.
    std::uint32_t Area() const;
    GroundTag Tag() const { return tag; }
    void SetTag(GroundTag value) { tag = value; }
    // Nothing is built there.
    bool IsRoadOrSidewalk() const { return Tag() == GroundTag::Road || Tag() == GroundTag::Sidewalk; }
    // What a way over it costs beyond its length.
    std::uint32_t Penalty() const { return penalty; }
    void SetPenalty(std::uint32_t value);

    // Gives it to the object, or to nobody.
    void SetOwner(MapObject* object);
    // The house whose ring it is part of.
    MapObject* GetMapObjectBySafetyNode() const;
    // The same, or the house that stands on it.
    MapObject* GetHouse() const;
    // At the end of a row the next row follows.
    GraphNode* GetNeighboor(Direction direction) const;

private:
    bool isWalkable = true;
    GroundTag tag = GroundTag::Plain;
    std::uint32_t penalty = 0;
};
