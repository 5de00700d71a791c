/*
 * Holds four tools that rework meshes. The combiner and the merger both gather renderers, pass
 * them through WithMesh and let Combined build one mesh; the divider goes the other way and makes
 * child objects out of parts. The sorter only reorders the triangles within each part. Each tool
 * reads and replaces what the renderers hold, and the combiner alone keeps something between runs,
 * its last list.
 */
#include "sdk/Scripts/Authoring/MeshTools.h"

#include <algorithm>
#include <map>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"

namespace {

// All in one part that looks from its object as they do now.
std::shared_ptr<Mesh> Combined(const SceneObject* object, const std::vector<MeshRenderer*>& sources) {
    auto whole = std::make_shared<Mesh>();
    // The reference stays good because no second part is added to the whole.
    std::vector<int>& triangles = whole->parts.emplace_back();
    for (const MeshRenderer* source : sources) {
        // There is no check here: each source must be set and have a mesh, which WithMesh sees to.
        const Mesh& mesh = *source->mesh;
        int first = int(whole->vertices.size());
        for (const Vector3& vertex : mesh.vertices) {
            // Through world space, so that sources with different places, turns and sizes meet in
            // the one space of the object.
            whole->vertices.push_back(object->ToLocal(source->GetObject()->ToWorld(vertex)));
        }
        whole->uv.insert(whole->uv.end(), mesh.uv.begin(), mesh.uv.end());
        // Uv and colours must stay as long as the vertices. A source of 4 vertices without colours
        // adds 4 white ones; otherwise the colours of the next would slide onto it.
        whole->uv.resize(whole->vertices.size());
        whole->colors.insert(whole->colors.end(), mesh.colors.begin(), mesh.colors.end());
        whole->colors.resize(whole->vertices.size(), Color::White());
        for (const std::vector<int>& part : mesh.parts) {
            for (int index : part) triangles.push_back(first + index);
        }
    }
    return whole;
}

std::vector<MeshRenderer*> WithMesh(std::vector<MeshRenderer*> found) {
    // Works on a copy, so the caller's list keeps those without a mesh.
    std::erase_if(found, [](const MeshRenderer* one) { return !one || !one->mesh; });
    return found;
}

}  // namespace

// ---- MeshCombiner ----

void MeshCombiner::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("Meshes", Meshes);
}

void MeshCombiner::Apply() {
    auto isIn = [](const std::vector<Ref<MeshRenderer>>& list) {
        return [&list](const Ref<MeshRenderer>& mesh) { return !mesh || std::ranges::count(list, mesh) > 0; };
    };
    // Two empty lists are the same, so a combiner that was given nothing leaves its object's mesh
    // as it is.
    bool isSame = Meshes.size() == prevMeshes.size() && std::ranges::all_of(Meshes, isIn(prevMeshes)) &&
                  std::ranges::all_of(prevMeshes, isIn(Meshes));
    if (isSame) return;
    prevMeshes = Meshes;
    std::vector<MeshRenderer*> sources;
    for (const Ref<MeshRenderer>& mesh : Meshes) sources.push_back(mesh.Get());
    GetComponent<MeshRenderer>()->mesh = Combined(GetObject(), WithMesh(sources));
}

// ---- MeshDivider ----

void MeshDivider::Apply() {
    for (MeshRenderer* filter : GetObject()->GetComponentsInChildren<MeshRenderer>()) Divide(filter);
}

void MeshDivider::Divide(MeshRenderer* filter) {
    if (!filter->mesh || filter->mesh->parts.size() < 2) return;
    Log::Info("Dividing " + filter->GetObject()->name);
    const Mesh& whole = *filter->mesh;
    for (std::size_t part = 0; part < whole.parts.size(); ++part) {
        auto mesh = std::make_shared<Mesh>();
        std::vector<int>& triangles = mesh->parts.emplace_back();
        // Vertices shared within a part stay shared, while one used by two parts is copied into
        // both.
        std::map<int, int> places;
        for (int index : whole.parts[part]) {
            // The size is read before the entry goes in, so the first new index gets 0, the next
            // 1, and an index seen before keeps its place.
            auto [place, isNew] = places.emplace(index, int(places.size()));
            triangles.push_back(place->second);
            if (!isNew) continue;
            auto vertex = std::size_t(index);
            mesh->vertices.push_back(whole.vertices[vertex]);
            if (vertex < whole.uv.size()) mesh->uv.push_back(whole.uv[vertex]);
        }
        std::string name = filter->GetObject()->name + "[" + std::to_string(part) + "]";
        auto* object = Create<SceneObject>(name);
        // The vertices were copied unchanged, so the piece has to share the space of the filter's
        // object.
        object->SetParent(filter->GetObject(), Keep::Local);
        auto* renderer = object->AddComponent<MeshRenderer>();
        renderer->mesh = mesh;
        renderer->material = filter->material;
        if (part < filter->textures.size()) renderer->textures = {filter->textures[part]};
    }
    // Otherwise the whole would be drawn along with its pieces.
    filter->SetEnabled(false);
}

// ---- MeshMerger ----

void MeshMerger::Apply() {
    Ref<MeshRenderer> own = GetComponent<MeshRenderer>();
    std::vector<MeshRenderer*> found = GetObject()->GetComponentsInChildren<MeshRenderer>();
    std::erase(found, own.Get());
    if (found.empty()) return;
    // The filter works on a copy: found still has the renderers without a mesh, and they are
    // switched off below as well.
    own->mesh = Combined(GetObject(), WithMesh(found));
    own->material = found.back()->material;
    own->textures = found.back()->textures;
    for (MeshRenderer* part : found) part->GetObject()->SetActive(false);
    // Whatever the loop switched off, the object that shows the merged mesh ends up active.
    GetObject()->SetActive(true);
}

// ---- MeshSorter ----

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
    // Lowest first, and neither the camera nor the factors play a part.
    if (SortMethod == Method::ByHeight) return middle.y;
    auto colorOf = [&](int index) {
        return std::size_t(index) < mesh.colors.size() ? mesh.colors[std::size_t(index)] : Color::White();
    };
    // ColorKoef is all zeros by default, which takes the colours out of the key and leaves depth
    // alone to decide.
    Color color = Color::Lerp(colorOf(triangle.Pnt3),
                              Color::Lerp(colorOf(triangle.Pnt2), colorOf(triangle.Pnt1), 0.33f), 0.33f) *
                  ColorKoef;
    Vector3 ahead = Camera::Main()->GetObject()->Rotation() * Vector3::Forward();
    // The farthest along the view comes first.
    return color.r + color.g + color.b + color.a - Vector3::Dot(ahead, Vector3::Scale(PosKoefs, middle));
}

void MeshSorter::SortMesh(Mesh& mesh) const {
    for (std::vector<int>& part : mesh.parts) {
        std::vector<Triangle> triangles;
        for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
            Triangle& triangle = triangles.emplace_back(Triangle{part[i], part[i + 1], part[i + 2], 0});
            // The key is filled in before the next triangle is added, since growing the list may
            // move this one.
            triangle.key = KeyOf(mesh, triangle);
        }
        std::ranges::stable_sort(triangles, {}, &Triangle::key);
        part.clear();
        for (const Triangle& triangle : triangles) {
            // The corners keep their order within the triangle, so it faces the same way as
            // before.
            part.insert(part.end(), {triangle.Pnt1, triangle.Pnt2, triangle.Pnt3});
        }
    }
}
