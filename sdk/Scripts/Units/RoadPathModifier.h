#pragma once

#include "sdk/Scripts/Map/PathModifier.h"

// Keeps cars to the right side of the road.
class RoadPathModifier : public PathModifier {
public:
    using Points = std::vector<Vector3>;

    // Added as far as a leg runs along the world's x or z.
    Vector3 AbsoluteOffsetX{0, 0.2f, 0};
    Vector3 AbsoluteOffsetZ{0.2f, 0, 0};
    // To the right of the way.
    float Offset = 0.5f;

    void Fields(FieldVisitor& fields) override;
    void Apply(Points* path) override;
    // The first point stays, and comes once more in its lane.
    Points OffsetPath(const Points& path) const;
};
