/*
 * Joins the meshes below an object through MeshCombiner::Combined and shows the result with the
 * object's own renderer.
 */
#include "sdk/Scripts/Authoring/MeshMerger.h"

#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Authoring/MeshCombiner.h"

void MeshMerger::Apply() {
    Ref<MeshRenderer> own = GetComponent<MeshRenderer>();
    std::vector<MeshRenderer*> found = GetObject()->GetComponentsInChildren<MeshRenderer>();
    // Its own old mesh must not become part of the new one.
    std::erase(found, own.Get());
    if (found.empty()) return;
    own->mesh = MeshCombiner::Combined(GetObject(), found);
    // One part takes one look, that of the last renderer found.
    own->material = found.back()->material;
    own->textures = found.back()->textures;
    for (MeshRenderer* part : found) part->GetObject()->SetActive(false);
    GetObject()->SetActive(true);
}
