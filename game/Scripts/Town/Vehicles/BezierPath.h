#pragma once

#include <span>
#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class FieldVisitor;
class SceneObject;

// A route through objects that stand in the scene.
class BezierPath : public Component {
public:
    using Nodes = std::vector<Ref<SceneObject>>;

    Nodes nodes;

    void Fields(FieldVisitor& fields) override;

    Vector3 operator[](int index) const;
    int count() const { return int(nodes.size()); }
    Nodes reverseNodes() const { return {nodes.rbegin(), nodes.rend()}; }
    std::vector<Vector3> Points() const { return PointsOf(nodes); }

    static std::vector<Vector3> PointsOf(const Nodes& nodes);
    // By which the time of a trip is reckoned: straight from point to point, without the leg into the last.
    static float TravelLength(std::span<const Vector3> points);
};
