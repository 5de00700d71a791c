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

    bool Walkable() const { return Bits(0, 1) != 0; }
    void SetWalkable(bool value);
    // Cells of one number are joined by ways; 0 can't be walked on.
    std::uint32_t Area() const;
    GroundTag Tag() const { return GroundTag(Bits(19, 5)); }
    void SetTag(GroundTag value) { SetBits(19, 5, std::uint32_t(value)); }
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
    friend class PathGrid;

    std::uint32_t Bits(int first, int count) const { return flags >> first & ((1u << count) - 1); }
    void SetBits(int first, int count, std::uint32_t value) {
        std::uint32_t mask = ((1u << count) - 1) << first;
        flags = (flags & ~mask) | (value << first & mask);
    }

    // Bit 0: walkable, 1 to 17: area, 19 to 23: tag.
    std::uint32_t flags = 1;
    std::uint32_t penalty = 0;
};
