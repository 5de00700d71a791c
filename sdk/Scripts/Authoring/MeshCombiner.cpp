/*
 * Joins the meshes of the listed renderers into one and hands it to the renderer on the tool's own
 * object. Apply turns its references into plain pointers for Combined, which works from its
 * arguments alone and is called by MeshMerger too.
 */
#include "sdk/Scripts/Authoring/MeshCombiner.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void MeshCombiner::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("Meshes", Meshes);
}

void MeshCombiner::Apply() {
    auto isIn = [](const std::vector<Ref<MeshRenderer>>& list) {
        return [&list](const Ref<MeshRenderer>& mesh) { return !mesh || Extensions::Contains(list, mesh); };
    };
    // Order doesn't matter, and empty references count as found. Both directions are needed: {A,
    // A} lies wholly within {A, B}, yet B is missing from the first.
    bool isSame = Meshes.size() == prevMeshes.size() && std::ranges::all_of(Meshes, isIn(prevMeshes)) &&
                  std::ranges::all_of(prevMeshes, isIn(Meshes));
    if (isSame) return;
    prevMeshes = Meshes;
    std::vector<MeshRenderer*> sources;
    for (const Ref<MeshRenderer>& mesh : Meshes) sources.push_back(mesh.Get());
    GetComponent<MeshRenderer>()->mesh = Combined(GetObject(), sources);
}

std::shared_ptr<Mesh> MeshCombiner::Combined(const SceneObject* object,
                                             const std::vector<MeshRenderer*>& sources) {
    auto whole = std::make_shared<Mesh>();
    std::vector<int>& triangles = whole->parts.emplace_back();
    for (const MeshRenderer* source : sources) {
        if (!source || !source->mesh) continue;
        const Mesh& mesh = *source->mesh;
        // Taken before the source's vertices are added, since its indices count from 0: after a
        // mesh of 4 vertices, index 2 becomes 6.
        int first = int(whole->vertices.size());
        for (const Vector3& vertex : mesh.vertices) {
            whole->vertices.push_back(object->ToLocal(source->GetObject()->ToWorld(vertex)));
        }
        whole->uv.insert(whole->uv.end(), mesh.uv.begin(), mesh.uv.end());
        // Fills up what the source lacks, or the next one's uv would land on this one's vertices.
        whole->uv.resize(whole->vertices.size());
        whole->colors.insert(whole->colors.end(), mesh.colors.begin(), mesh.colors.end());
        whole->colors.resize(whole->vertices.size(), Color::White());
        for (const std::vector<int>& part : mesh.parts) {
            for (int index : part) triangles.push_back(first + index);
        }
    }
    return whole;
}
