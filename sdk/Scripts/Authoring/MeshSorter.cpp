/*
 * Sorts the triangles of the mesh on the tool's object by a key, smallest first. SortMesh goes
 * through the parts one by one and asks KeyOf for each triangle's key, which is its height or a
 * mix of depth and colour. The mesh is changed in place, so whoever shares it gets the new order
 * too.
 */
#include "sdk/Scripts/Authoring/MeshSorter.h"

#include <algorithm>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"

void MeshSorter::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("SortMethod", SortMethod)("PosKoefs", PosKoefs)("ColorKoef", ColorKoef);
}

void MeshSorter::Apply() {
    Ref<MeshRenderer> filter = GetComponent<MeshRenderer>();
    if (filter->mesh) SortMesh(*filter->mesh);
}

float MeshSorter::KeyOf(const Mesh& mesh, const Triangle& triangle) const {
    auto vertex = [&](int index) { return mesh.vertices[std::size_t(index)]; };
    Vector3 middle = (vertex(triangle.Pnt1) + vertex(triangle.Pnt2) + vertex(triangle.Pnt3)) / 3;
    if (SortMethod == Method::ByHeight) return middle.y;
    auto colorOf = [&](int index) {
        return std::size_t(index) < mesh.colors.size() ? mesh.colors[std::size_t(index)] : Color::White();
    };
    Color color = Color::Lerp(colorOf(triangle.Pnt3),
                              Color::Lerp(colorOf(triangle.Pnt2), colorOf(triangle.Pnt1), 0.33f), 0.33f) *
                  ColorKoef;
    // The camera's position is left out, as it would shift all keys alike. With the default
    // factors, middles 10 and 4 along the view get keys -10 and -4, so the one at 10 is drawn
    // first.
    Vector3 ahead = Camera::Main()->GetObject()->Rotation() * Vector3::Forward();
    // The farthest along the view comes first.
    return color.r + color.g + color.b + color.a - Vector3::Dot(ahead, Vector3::Scale(PosKoefs, middle));
}

void MeshSorter::SortMesh(Mesh& mesh) const {
    for (std::vector<int>& part : mesh.parts) {
        std::vector<Triangle> triangles;
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            Triangle& triangle = triangles.emplace_back(Triangle{part[i], part[i + 1], part[i + 2], 0});
            triangle.key = KeyOf(mesh, triangle);
        }
        // Stable, so triangles with equal keys keep their order and sorting again changes nothing.
        std::ranges::stable_sort(triangles, {}, &Triangle::key);
        part.clear();
        for (const Triangle& triangle : triangles) {
            part.insert(part.end(), {triangle.Pnt1, triangle.Pnt2, triangle.Pnt3});
        }
    }
}
