#include "engine/motion/PathMotion.h"

#include <algorithm>

namespace {

constexpr int stepsPerLeg = 20;

}  // namespace

PathMotion::PathMotion(std::span<const Vector3> points, Shape shape) : shape(shape) {
    if (points.empty()) return;
    std::size_t count = points.size();
    controls.reserve(count + 2);
    bool closed = count > 2 && points.front() == points.back();
    const Vector3& second = points[count > 1 ? 1 : 0];
    const Vector3& secondLast = points[count > 1 ? count - 2 : 0];
    controls.push_back(closed ? secondLast : points.front() * 2 - second);
    controls.insert(controls.end(), points.begin(), points.end());
    controls.push_back(closed ? second : points.back() * 2 - secondLast);

    std::size_t steps = (count - 1) * (shape == Shape::Smooth ? stepsPerLeg : 1);
    lengths.assign(1, 0);
    lengths.reserve(steps + 1);
    Vector3 previous = points.front();
    for (std::size_t step = 1; step <= steps; ++step) {
        Vector3 point = PointAt(float(step) / float(steps));
        lengths.push_back(lengths.back() + Vector3::Distance(previous, point));
        previous = point;
    }
}

Vector3 PathMotion::PointAt(float share) const {
    if (controls.empty()) return {};
    int legs = int(controls.size()) - 3;
    if (legs == 0) return controls[1];
    float along = Maths::ClampToOne(share) * float(legs);
    int leg = std::min(int(along), legs - 1);
    float u = along - float(leg);
    const Vector3* control = &controls[std::size_t(leg)];
    const Vector3 &a = control[0], &b = control[1], &c = control[2], &d = control[3];
    if (shape == Shape::Straight) return Vector3::Lerp(b, c, u);
    // Uniform Catmull-Rom.
    return 0.5f * ((3 * b - a - 3 * c + d) * (u * u * u) + (2 * a - 5 * b + 4 * c - d) * (u * u) +
                   (c - a) * u + 2 * b);
}

Vector3 PathMotion::PointAtEvenSpeed(float share) const {
    if (Length() == 0) return PointAt(share);
    float travelled = Maths::ClampToOne(share) * Length();
    auto next = std::size_t(std::ranges::upper_bound(lengths, travelled) - lengths.begin());
    if (next == lengths.size()) return PointAt(1);
    float step = float(next - 1) + (travelled - lengths[next - 1]) / (lengths[next] - lengths[next - 1]);
    return PointAt(step / float(lengths.size() - 1));
}

Vector3 PathMotion::DirectionAt(float share, float lookAhead) const {
    return (PointAtEvenSpeed(share + lookAhead) - PointAtEvenSpeed(share)).Normalised();
}
