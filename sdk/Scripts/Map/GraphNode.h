#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector3.h"

class MapObject;

// One cell further: towards -z, +z, +x, -x.
enum class Direction { UP, DOWN, LEFT, RIGHT };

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
    // 0 is plain ground, 1 a road, 2 its sidewalk, 3 a footpath.
    std::uint32_t Tag() const { return Bits(19, 5); }
    void SetTag(std::uint32_t value) { SetBits(19, 5, value); }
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
