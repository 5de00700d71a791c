#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Rect.h"

class BoxCollider;
class Camera;
class JsonObject;
class SceneObject;

// Placement, flipping and saved positions depend on the exact rules here. The ground is x-z, y is height.
namespace Extensions {

constexpr Vector2 xz(const Vector3& vec) {
    return {vec.x, vec.z};
}
constexpr Vector3 SetX(const Vector3& vec, float value) {
    return {value, vec.y, vec.z};
}
constexpr Vector3 SetY(const Vector3& vec, float value) {
    return {vec.x, value, vec.z};
}
constexpr Vector3 SetZ(const Vector3& vec, float value) {
    return {vec.x, vec.y, value};
}
// An exact half goes to the even neighbour.
Vector3 Round(const Vector3& vec);
Vector3 Floor(const Vector3& vec);
Vector3 Ceil(const Vector3& vec);
Vector3 CeilXZ(const Vector3& vec);
// 1 for 0.
constexpr Vector3 Sign(const Vector3& vec) {
    return {Maths::Sign(vec.x), Maths::Sign(vec.y), Maths::Sign(vec.z)};
}
Vector3 Abs(const Vector3& vec);
constexpr Vector3 FlipXZ(const Vector3& vec, bool doFlip = true) {
    return doFlip ? Vector3(vec.z, vec.y, vec.x) : vec;
}
// The point at this share of the line through the points, every leg counting the same.
Vector3 Lerp(std::span<const Vector3> list, float position);
// A curve through the points, each leg in 2 to the power of `subdivisions` pieces. The longer the tangents,
// the rounder its bends.
std::vector<Vector3> SmoothBezier(std::span<const Vector3> path, float tangentLength, int subdivisions);

// Each component is drawn between itself times `leftMult` and itself times `rightMult`.
Vector3 RandomXYZ(const Vector3& vec, float leftMult = 0, float rightMult = 1);
// On the ground.
Vector3 RandomXZ(const Vector3& vec, float leftMult = 0, float rightMult = 1);
Vector3 RandomXZ(Vector2 vec, float leftMult = 0, float rightMult = 1);
Vector2 RandomXY(Vector2 vec, float leftMult = 0, float rightMult = 1);

// Where two boxes overlap; flat when they only touch.
std::optional<Bounds> GetIntersect(const Bounds& r1, const Bounds& r2);
// Height doesn't count; edges belong to the inside.
bool IsInside(const Bounds& r1, const Bounds& r2);
bool IsInside(const Vector3& point, const Bounds& bounds);
// At the height of the centre unless `yAsZero` is off.
Vector3 GetRandomPoint(const Bounds& bounds, bool yAsZero = true);

// The collider's centre as its object's position plus the offset, whatever the object's rotation and scale.
Vector3 GetPoint(const BoxCollider& box, bool local = false);
std::optional<Bounds> GetIntersect(const BoxCollider& r1, const BoxCollider& r2);
bool GetIntersectFact(const BoxCollider& r1, const BoxCollider& r2);
// In the world, or with `local` in the space of `target`, or of the collider's own object without one.
Vector3 GetRandomPoint(const BoxCollider* box, bool yAsZero = true, bool local = false,
                       const SceneObject* target = nullptr);

// The pointer in pixels from the bottom left, and as shares of the whole screen; neither asks the camera.
Vector3 MousePixels(const Camera* camera = nullptr);
Vector3 MouseViewport(const Camera* camera = nullptr);
Ray MouseRay(const Camera& camera);

// How saves hold a vector: "x", "y" and "z", or without "y" on the ground. What is missing reads as 0.
JsonObject Serialize(const Vector3& vector);
JsonObject SerializeXZ(const Vector3& vector);
Vector3 DeserializeAsVector3(const JsonObject& data);

// Rectangles on the screen, y growing downwards.
constexpr Rect Slice(const Rect& rect, float offset, float width, float height) {
    return {rect.x + offset, rect.y, width, height};
}
constexpr Rect Slice(const Rect& rect, float offset, float width) {
    return Slice(rect, offset, width, rect.height);
}
constexpr Rect Slice(const Rect& rect, float width) {
    return Slice(rect, 0, width);
}
constexpr Rect Right(const Rect& rect, float width) {
    return Slice(rect, rect.width, width);
}
constexpr Rect Right(const Rect& rect) {
    return Right(rect, rect.width);
}
constexpr Rect Down(const Rect& rect, float height) {
    return {rect.x, rect.y + rect.height, rect.width, height};
}
constexpr Rect Down(const Rect& rect) {
    return Down(rect, rect.height);
}
constexpr Rect Height(const Rect& rect, float height) {
    return {rect.x, rect.y, rect.width, height};
}
constexpr Rect Padding(const Rect& rect, float padding) {
    return {rect.x + padding, rect.y + padding, rect.width - 2 * padding, rect.height - 2 * padding};
}

}  // namespace Extensions
