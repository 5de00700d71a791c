#include "engine/world/MeshSurfaces.h"

#include "engine/scene/Scene.h"
#include "engine/view/MeshRenderer.h"

namespace {

// How far along the ray the triangle lies; none when it is missed.
std::optional<float> Distance(const std::array<Vector3, 3>& triangle, const Ray& ray) {
    Vector3 first = triangle[1] - triangle[0], second = triangle[2] - triangle[0];
    Vector3 across = Vector3::Cross(ray.direction, second);
    float size = Vector3::Dot(first, across);
    if (size == 0) return std::nullopt;
    // Shares of the two sides at which the ray passes. A ray through an edge belongs to both neighbours.
    constexpr float edge = 1e-5f;
    Vector3 offset = ray.origin - triangle[0];
    float u = Vector3::Dot(offset, across) / size;
    Vector3 turned = Vector3::Cross(offset, first);
    float v = Vector3::Dot(ray.direction, turned) / size;
    if (u < -edge || v < -edge || u + v > 1 + edge) return std::nullopt;
    return Vector3::Dot(second, turned) / size;
}

}  // namespace

MeshSurfaces::MeshSurfaces(int layers) {
    for (const MeshRenderer* surface : Scenes::FindComponents<MeshRenderer>()) {
        const SceneObject* object = surface->GetObject();
        if (!surface->mesh || !object->IsOnLayer(layers)) continue;
        for (const std::vector<int>& part : surface->mesh->parts) {
            for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
                auto corner = [&](std::size_t place) {
                    return object->ToWorld(surface->mesh->vertices[std::size_t(part[i + place])]);
                };
                triangles.push_back({corner(0), corner(1), corner(2)});
            }
        }
    }
}

std::optional<Vector3> MeshSurfaces::Hit(const Ray& ray, float distance) const {
    std::optional<float> nearest;
    for (const std::array<Vector3, 3>& triangle : triangles) {
        std::optional<float> along = Distance(triangle, ray);
        if (along && *along >= 0 && *along <= nearest.value_or(distance)) nearest = along;
    }
    return nearest ? std::optional(ray.At(*nearest)) : std::nullopt;
}
