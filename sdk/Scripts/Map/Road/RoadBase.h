#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Map/Road/RoadPoint.h"

struct Mesh;

// Cells on the ground that show what lies beside them, drawn as one mesh.
class RoadBase : public Component {
public:
    using Cells = std::vector<SharedRoadPoint>;

    float CellWidth = 1;
    float CellHeight = 1;
    std::vector<RoadPoint> InitPoints;
    // The first one also serves types that have none.
    std::vector<RoadPointSettings> Settings;
    // How much of a cell the pictures leave bare at the corner between two sides where it goes on.
    float BareCorner = 0;
    // By PointAddress.
    OrderedMap<std::string, SharedRoadPoint> Points;

    void Fields(FieldVisitor& fields) override;

    static std::string PointAddress(Vector2 point);
    bool HavePoint(Vector2 point) const { return Points.contains(PointAddress(point)); }
    void AddPoint(const SharedRoadPoint& cell);
    void RemovePoint(const SharedRoadPoint& cell);
    // With these cells only.
    void Init(const std::vector<RoadPoint>& cells);
    void Init(const std::vector<Vector2>& points);
    // Whether a cell lies beside this one.
    bool HaveNeiberhoods(const RoadPoint& cell) const;

    virtual void ReCalPointTypes();
    // None for an empty list.
    static const RoadPointSettings* GetPointSetting(const std::vector<RoadPointSettings>& settings,
                                                    const RoadPoint& cell);
    void ReBuild(bool autoUpdateTypes);
    // The settings stay.
    void ReBuild(bool autoUpdateTypes, const std::vector<RoadPointSettings>& settings);

protected:
    // As such a network looks, if there is one.
    void ShowOneCell(const RoadBase* network);
    // The sum of the sides on which a cell lies.
    RoadPointType Neighbours(const RoadPoint& cell) const;

private:
    void AddToMesh(const RoadPoint& cell);
    void FillCorner(const RoadPoint& cell);
    // Both begin at the lower left, and go on along x.
    void AddQuad(const Rect& place, std::span<const Vector2, 4> uv);

    std::shared_ptr<Mesh> _mesh;
};
