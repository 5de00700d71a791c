/*
 * Brings a mesh's vertices into the world and onto the screen once, then hands each part to the
 * painter with its own texture. The vertex list is shared by the parts, and only its texture
 * coordinates are rewritten between them. The depths kept from the projection serve to sort
 * triangles within a part; the parts themselves stay in order.
 */
#include "engine/view/MeshRenderer.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"

namespace {

// From far to near, by the triangles' middles.
std::vector<int> SortByDepth(const std::vector<int>& indices, const std::vector<float>& depths) {
    // Indices left over after the last full three are dropped.
    std::vector<std::size_t> triangles(indices.size() / 3);
    std::iota(triangles.begin(), triangles.end(), 0);
    auto depth = [&](std::size_t triangle) {
        const int* corner = &indices[triangle * 3];
        // The sum orders triangles just as the mean would, without the division.
        return depths[std::size_t(corner[0])] + depths[std::size_t(corner[1])] +
               depths[std::size_t(corner[2])];
    };
    // Stable, so triangles at equal depth keep the mesh's order and don't swap from frame to
    // frame.
    std::stable_sort(triangles.begin(), triangles.end(),
                     [&](std::size_t a, std::size_t b) { return depth(a) > depth(b); });
    std::vector<int> sorted;
    sorted.reserve(indices.size());
    for (std::size_t triangle : triangles) {
        sorted.insert(sorted.end(), &indices[triangle * 3], &indices[triangle * 3] + 3);
    }
    return sorted;
}

}  // namespace

void MeshRenderer::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("mesh", mesh)("textures", textures)("textureOffsets", textureOffsets)("color", color)(
        "sortTriangles", sortTriangles);
}

Bounds MeshRenderer::WorldBounds() const {
    if (!mesh || mesh->vertices.empty()) return Renderer::WorldBounds();
    const Matrix4x4& place = GetObject()->LocalToWorld();
    // Starts at the first vertex, so that the world's origin isn't included by mistake.
    Bounds bounds(place.TransformPoint(mesh->vertices[0]), {});
    for (const Vector3& vertex : mesh->vertices) bounds.Include(place.TransformPoint(vertex));
    return bounds;
}

void MeshRenderer::Draw(Painter& painter, const CameraMath& camera) {
    if (!mesh || mesh->vertices.empty()) return;
    const Matrix4x4& place = GetObject()->LocalToWorld();
    const Material& look = Material::OrPlain(material);
    Color tint = color * look.color;
    std::vector<PaintVertex> vertices(mesh->vertices.size());
    std::vector<float> depths(vertices.size());
    std::vector<Vector3> points;
    for (const Vector3& vertex : mesh->vertices) points.push_back(place.TransformPoint(vertex));
    camera.ToScreen(points);
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        vertices[i].position = {points[i].x, camera.screenSize.y - points[i].y};
        depths[i] = points[i].z;
        // A mesh without colours takes the tint alone.
        vertices[i].color = i < mesh->colors.size() ? mesh->colors[i] * tint : tint;
    }
    for (std::size_t part = 0; part < mesh->parts.size(); ++part) {
        const Sprite* sprite = textures.empty() ? nullptr : textures[std::min(part, textures.size() - 1)];
        std::shared_ptr<Texture> texture = sprite ? sprite->GetTexture() : nullptr;
        const std::vector<int>& indices = mesh->parts[part];
        Vector2 offset = part < textureOffsets.size() ? textureOffsets[part] : Vector2();
        // The painter copies vertices during the call, so the next part may overwrite them.
        // Without `uv` they stay at 0.
        for (std::size_t i = 0; i < mesh->uv.size(); ++i) {
            // Turns coordinates from the bottom left into ones from the top left: 0.25 with an
            // offset of 0.1 becomes 0.65.
            vertices[i].uv = {mesh->uv[i].x + offset.x, 1 - mesh->uv[i].y - offset.y};
        }
        painter.Triangles(look.Apply(texture), vertices,
                          sortTriangles ? SortByDepth(indices, depths) : indices, look.blend);
    }
}
