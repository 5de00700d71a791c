/*
 * Casts a ray from each direct child along its forward axis, times Dir, and moves the child to the
 * hit.
 */
#include "sdk/Scripts/Authoring/ProjectObjects.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/MeshSurfaces.h"

void ProjectObjects::Fields(FieldVisitor& fields) {
    ContentTool::Fields(fields);
    fields("Mask", Mask)("Dir", Dir);
}

void ProjectObjects::Execute() {
    for (const Ref<SceneObject>& child : GetObject()->Children()) {
        // Kept before the child is moved away, as both the ray's start and the fallback when
        // nothing is hit.
        Vector3 place = child->Position();
        Vector3 direction = child->Rotation() * Vector3::Forward() * Dir;
        // Out of its own way.
        child->SetPosition(place - direction * 5000);
        child->SetPosition(MeshSurfaces(Mask).Hit(Ray(place, direction), 10000).value_or(place));
    }
}
