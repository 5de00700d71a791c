#pragma once

#include <string_view>

#include "engine/base/Vector3.h"

class SceneObject;

// Components that want to know when their object is taken from its pool and put back.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnSpawned() {}
    virtual void OnDespawned() {}
};

// Copies of templates that are used again instead of being destroyed.
namespace Pools {

// An active copy under the parent, or in the active scene without one.
SceneObject* Spawn(SceneObject* original, SceneObject* parent = nullptr, const Vector3& localPosition = {});
// By the template's name; none when there is no such template.
SceneObject* Spawn(std::string_view templateName, SceneObject* parent = nullptr,
                   const Vector3& localPosition = {});
// Makes copies ahead of time.
void Preload(SceneObject* original, int count);

// At once, or after seconds of game time. The delay belongs to this spawn: it is void when the object has
// been put back before. An object that came from no pool is destroyed.
void Despawn(SceneObject* object, float seconds = 0);

// Puts back what is due; the frame calls it.
void Step();
// For tests that begin a fresh world.
void Clear();

}  // namespace Pools
