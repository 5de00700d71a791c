#pragma once

#include <span>
#include <vector>

#include "engine/base/Vector3.h"

// A way through a list of points, to be travelled from 0 (the first point) to 1 (the last one).
class PathMotion {
public:
    // Smooth: a curve that passes through every point, closed when the last point is the first one again.
    enum class Shape { Smooth, Straight };

    PathMotion() = default;
    explicit PathMotion(std::span<const Vector3> points, Shape shape = Shape::Smooth);

    // Every leg between two neighbouring points takes an equal share of the way, however long it is.
    Vector3 PointAt(float share) const;
    // At an even speed along the line.
    Vector3 PointAtEvenSpeed(float share) const;
    // Towards the place that is reached `lookAhead` later, both as shares of the way at an even speed;
    // zero at the end.
    Vector3 DirectionAt(float share, float lookAhead) const;
    float Length() const { return lengths.empty() ? 0 : lengths.back(); }

private:
    // The legs' corners, with one more point at either end that only shapes the curve.
    std::vector<Vector3> controls;
    // Travelled so far, at equal steps of PointAt's share.
    std::vector<float> lengths;
    Shape shape = Shape::Smooth;
};
