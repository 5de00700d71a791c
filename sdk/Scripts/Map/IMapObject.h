#pragma once

#include "engine/base/Vector3.h"

class SceneObject;

// What can be found under a point of the ground.
class IMapObject {
public:
    virtual ~IMapObject() = default;
    virtual SceneObject* GetSceneObject() const = 0;
    virtual Vector3 Size() const = 0;
    virtual bool IsClickable() const = 0;
    // It moves about, so it is found by its collider.
    virtual bool IsDynamic() const = 0;
};
