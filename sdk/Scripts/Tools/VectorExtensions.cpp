#include "sdk/Scripts/Tools/VectorExtensions.h"

#include "engine/base/Random.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Tools/JSONHelper.h"

namespace {

float Draw(float component, float leftMult, float rightMult) {
    return Random::Range(component * leftMult, component * rightMult);
}

Bounds BoundsOf(const BoxCollider& box) {
    return {Extensions::GetPoint(box), box.size};
}

}  // namespace

Vector3 Extensions::Round(const Vector3& vec) {
    return {std::nearbyint(vec.x), std::nearbyint(vec.y), std::nearbyint(vec.z)};
}

Vector3 Extensions::Floor(const Vector3& vec) {
    return {std::floor(vec.x), std::floor(vec.y), std::floor(vec.z)};
}

Vector3 Extensions::Ceil(const Vector3& vec) {
    return {std::ceil(vec.x), std::ceil(vec.y), std::ceil(vec.z)};
}

Vector3 Extensions::CeilXZ(const Vector3& vec) {
    return {std::ceil(vec.x), vec.y, std::ceil(vec.z)};
}

Vector3 Extensions::Abs(const Vector3& vec) {
    return {std::abs(vec.x), std::abs(vec.y), std::abs(vec.z)};
}

Vector3 Extensions::Lerp(std::span<const Vector3> list, float position) {
    if (list.empty()) return {};
    std::size_t last = list.size() - 1;
    float along = Maths::ClampToOne(position) * float(last);
    std::size_t from = std::size_t(along);
    return Vector3::Lerp(list[from], list[std::min(from + 1, last)], along - float(from));
}

std::vector<Vector3> Extensions::SmoothBezier(std::span<const Vector3> path, float tangentLength,
                                              int subdivisions) {
    if (path.size() <= 2) return {path.begin(), path.end()};
    int pieces = 1 << std::max(subdivisions, 0);
    std::vector<Vector3> curve;
    for (std::size_t i = 0; i + 1 < path.size(); ++i) {
        const Vector3 &start = path[i], &end = path[i + 1];
        Vector3 first = start + (end - path[i > 0 ? i - 1 : 0]) * tangentLength;
        Vector3 second = end + (start - path[std::min(i + 2, path.size() - 1)]) * tangentLength;
        for (int piece = 0; piece < pieces; ++piece) {
            float t = float(piece) / float(pieces), rest = 1 - t;
            curve.push_back(start * (rest * rest * rest) + first * (3 * rest * rest * t) +
                            second * (3 * rest * t * t) + end * (t * t * t));
        }
    }
    curve.push_back(path.back());
    return curve;
}

Vector3 Extensions::RandomXYZ(const Vector3& vec, float leftMult, float rightMult) {
    float x = Draw(vec.x, leftMult, rightMult);
    float y = Draw(vec.y, leftMult, rightMult);
    float z = Draw(vec.z, leftMult, rightMult);
    return {x, y, z};
}

Vector3 Extensions::RandomXZ(const Vector3& vec, float leftMult, float rightMult) {
    return RandomXZ(xz(vec), leftMult, rightMult);
}

Vector3 Extensions::RandomXZ(Vector2 vec, float leftMult, float rightMult) {
    Vector2 drawn = RandomXY(vec, leftMult, rightMult);
    return {drawn.x, 0, drawn.y};
}

Vector2 Extensions::RandomXY(Vector2 vec, float leftMult, float rightMult) {
    float x = Draw(vec.x, leftMult, rightMult);
    float y = Draw(vec.y, leftMult, rightMult);
    return {x, y};
}

std::optional<Bounds> Extensions::GetIntersect(const Bounds& r1, const Bounds& r2) {
    Vector3 low = Vector3::Max(r1.Min(), r2.Min());
    Vector3 high = Vector3::Min(r1.Max(), r2.Max());
    if (low.x > high.x || low.y > high.y || low.z > high.z) return std::nullopt;
    return Bounds::FromCorners(low, high);
}

bool Extensions::IsInside(const Bounds& r1, const Bounds& r2) {
    return IsInside(r1.Min(), r2) && IsInside(r1.Max(), r2);
}

bool Extensions::IsInside(const Vector3& point, const Bounds& bounds) {
    Vector3 low = bounds.Min(), high = bounds.Max();
    return point.x >= low.x && point.x <= high.x && point.z >= low.z && point.z <= high.z;
}

Vector3 Extensions::GetRandomPoint(const Bounds& bounds, bool yAsZero) {
    Vector3 size = bounds.Size();
    return bounds.center + (yAsZero ? RandomXZ(size, -0.5f, 0.5f) : RandomXYZ(size, -0.5f, 0.5f));
}

Vector3 Extensions::GetPoint(const BoxCollider& box, bool local) {
    const SceneObject* object = box.GetObject();
    return (local ? object->LocalPosition() : object->Position()) + box.center;
}

std::optional<Bounds> Extensions::GetIntersect(const BoxCollider& r1, const BoxCollider& r2) {
    return GetIntersect(BoundsOf(r1), BoundsOf(r2));
}

bool Extensions::GetIntersectFact(const BoxCollider& r1, const BoxCollider& r2) {
    return GetIntersect(r1, r2).has_value();
}

Vector3 Extensions::GetRandomPoint(const BoxCollider* box, bool yAsZero, bool local,
                                   const SceneObject* target) {
    if (!box) return {};
    Vector3 point = GetRandomPoint(Bounds(box->center, box->size), yAsZero);
    if (local && !target) return point;
    Vector3 world = box->GetObject()->ToWorld(point);
    return local ? target->ToLocal(world) : world;
}

Vector3 Extensions::MousePixels(const Camera*) {
    return Pointer::Position();
}

Vector3 Extensions::MouseViewport(const Camera* camera) {
    Vector3 pixels = MousePixels(camera);
    Vector2 screen = View::Size();
    return {pixels.x / screen.x, pixels.y / screen.y};
}

Ray Extensions::MouseRay(const Camera& camera) {
    return camera.Math().ViewportRay(Vector2(MouseViewport(&camera)));
}

JsonObject Extensions::Serialize(const Vector3& vector) {
    return {{"x", vector.x}, {"y", vector.y}, {"z", vector.z}};
}

JsonObject Extensions::SerializeXZ(const Vector3& vector) {
    return {{"x", vector.x}, {"z", vector.z}};
}

Vector3 Extensions::DeserializeAsVector3(const JsonObject& data) {
    return {JSONHelper::Get<float>(data, "x"), JSONHelper::Get<float>(data, "y"),
            JSONHelper::Get<float>(data, "z")};
}
