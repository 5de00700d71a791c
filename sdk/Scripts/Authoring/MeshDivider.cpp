/*
 * Gives each part of a mesh with several parts its own child object, with a mesh of just the
 * vertices that the part uses. Divide does the work for one renderer and leaves those with fewer
 * than two parts alone, so the pieces it makes aren't split again.
 */
#include "sdk/Scripts/Authoring/MeshDivider.h"

#include <map>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"
#include "engine/view/MeshRenderer.h"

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
        // From an index in the whole to its place in the piece, by first use: 7, 8, 9, 7, 9, 10
        // becomes 0, 1, 2, 0, 2, 3 with four vertices.
        std::map<int, int> places;
        for (int index : whole.parts[part]) {
            auto [place, isNew] = places.emplace(index, int(places.size()));
            triangles.push_back(place->second);
            if (!isNew) continue;
            auto vertex = std::size_t(index);
            mesh->vertices.push_back(whole.vertices[vertex]);
            if (vertex < whole.uv.size()) mesh->uv.push_back(whole.uv[vertex]);
        }
        std::string name = filter->GetObject()->name + "[" + std::to_string(part) + "]";
        auto* object = Create<SceneObject>(name);
        object->SetParent(filter->GetObject(), Keep::Local);
        auto* renderer = object->AddComponent<MeshRenderer>();
        renderer->mesh = mesh;
        renderer->material = filter->material;
        if (part < filter->textures.size()) renderer->textures = {filter->textures[part]};
    }
    // Only the renderer goes off, as the pieces hang below its object.
    filter->SetEnabled(false);
}
