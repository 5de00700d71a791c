#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class FieldVisitor;
class SceneObject;

// Has a copy of a template below it.
class PrefabSpawner : public Component {
public:
    Ref<SceneObject> Prefab;
    Vector3 Position;
    bool KeepPrefabRotation = true;
    Ref<SceneObject> instance;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
