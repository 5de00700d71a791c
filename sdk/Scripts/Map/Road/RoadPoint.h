#pragma once

#include <memory>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Enumeration.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"

class FieldVisitor;
class GraphNode;
class MapObject;
class RoadBase;
class Sprite;

// How a cell is drawn. Up to 15 it is the sum of the sides where the network goes on: 1 is +x, 2 -x, 4 -z and
// 8 +z.
enum class RoadPointType {
    None = 0,
    Left = 1,
    Right = 2,
    LineLR = 3,
    Top = 4,
    TurnLT = 5,
    TurnRT = 6,
    CrossRLT = 7,
    Bottom = 8,
    TurnLB = 9,
    TurnRB = 10,
    CrossRLB = 11,
    LineUD = 12,
    CrossLTB = 13,
    CrossRTB = 14,
    Cross4 = 15,
    // Only authored cells have it.
    CrossRailway = 16,
    CrossLeft = 17,
    CrossRight = 18,
    CrossTop = 19,
    CrossBottom = 20,
    // A footpath crosses a road that runs along x, or along z.
    CrossLR = 21,
    CrossTB = 22
};
template <>
inline constexpr auto enumMembers<RoadPointType> = Members<RoadPointType>(
    {{"None", 0},         {"Left", 1},          {"Right", 2},      {"LineLR", 3},      {"Top", 4},
     {"TurnLT", 5},       {"TurnRT", 6},        {"CrossRLT", 7},   {"Bottom", 8},      {"TurnLB", 9},
     {"TurnRB", 10},      {"CrossRLB", 11},     {"LineUD", 12},    {"CrossLTB", 13},   {"CrossRTB", 14},
     {"Cross4", 15},      {"CrossRailway", 16}, {"CrossLeft", 17}, {"CrossRight", 18}, {"CrossTop", 19},
     {"CrossBottom", 20}, {"CrossLR", 21},      {"CrossTB", 22}});

// One cell of a road or footpath.
class RoadPoint {
public:
    Ref<RoadBase> Road;
    // Its centre, counted from the network's object: x along the world's x, y along the world's z.
    Vector2 Point;
    // The road and a footpath meet here.
    bool IsCross = false;
    // The player can't take it away.
    bool NotDeleted = false;
    RoadPointType Type = RoadPointType::None;

    RoadPoint() = default;
    // The network's cell on which the place lies.
    RoadPoint(const Vector3& position, RoadBase* road);
    RoadPoint(Vector2 point, RoadBase* road);
    void Fields(FieldVisitor& fields);

    Vector2 PointToWorld() const;
    Vector3 PointToWorld3D() const;
    void SetPointToWorld3D(const Vector3& position);
    Rect GetPointRect() const;
    Rect GetPointWorldRect() const;

    // By x, then z.
    std::vector<GraphNode*> GetPointNodes() const;
    // Whether both lie on the same ground somewhere.
    bool NodesContainPoint(const RoadPoint& other) const;
    // Whether the whole cell of the other network lies on this one.
    bool NodesContainPoint(Vector2 point, RoadBase* road) const;
    // Whether it may be laid. The ignored object won't stand in its way.
    bool IsAvailible(const MapObject* ignored = nullptr) const;

private:
    Bounds Box() const;
};

using SharedRoadPoint = std::shared_ptr<RoadPoint>;

// The picture for the cells of one type.
struct RoadPointSettings {
    std::string Name;
    RoadPointType Type = RoadPointType::None;
    const Sprite* sprite = nullptr;
    bool rotateRight = false;
    bool rotateLeft = false;
    bool flipX = false;
    bool flipY = false;

    void Fields(FieldVisitor& fields);
};
