#include "engine/base/Bounds.h"

std::optional<float> Bounds::IntersectRay(const Ray& ray) const {
    float enter = -Maths::Infinity, leave = Maths::Infinity;
    Vector3 low = Min(), high = Max();
    auto narrow = [&](float origin, float direction, float from, float to) {
        if (direction == 0) return origin >= from && origin <= to;
        float a = (from - origin) / direction, b = (to - origin) / direction;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
        return true;
    };
    if (!narrow(ray.origin.x, ray.direction.x, low.x, high.x) ||
        !narrow(ray.origin.y, ray.direction.y, low.y, high.y) ||
        !narrow(ray.origin.z, ray.direction.z, low.z, high.z) || enter > leave || leave < 0) {
        return std::nullopt;
    }
    return enter;
}
