#include "sdk/Scripts/Prefabs/PrefabSpawner.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void PrefabSpawner::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Prefab", Prefab)("Position", Position)("KeepPrefabRotation", KeepPrefabRotation);
    fields("instance", instance);
}

void PrefabSpawner::OnWake() {
    if (instance) return;
    instance = Prefab->Copy();
    instance->SetParent(GetObject(), Keep::World);
    instance->SetLocalPosition(Position);
    instance->SetLocalScale(Vector3::One());
    if (!KeepPrefabRotation) instance->SetLocalRotation({});
    instance->SetActive(true);
}
