#include "game/Scripts/Town/Vehicles/BezierPath.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void BezierPath::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("nodes", nodes);
}

Vector3 BezierPath::operator[](int index) const {
    return nodes.at(std::size_t(index))->Position();
}

std::vector<Vector3> BezierPath::PointsOf(const Nodes& nodes) {
    std::vector<Vector3> points;
    for (const Ref<SceneObject>& node : nodes) points.push_back(node->Position());
    return points;
}

float BezierPath::TravelLength(std::span<const Vector3> points) {
    float length = 0;
    for (std::size_t i = 0; i + 2 < points.size(); ++i) length += Vector3::Distance(points[i], points[i + 1]);
    return length;
}
