#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Pool.h"
#include "engine/scene/Routine.h"

// The base of effects that come from a pool and return to it.
class SpawnableProp : public Component, public IPoolable {
public:
    using EventHandler = std::function<void()>;

    // Called once, by the next Despawn.
    EventHandler onDespawn;

    void OnSpawned(Pool* pool) override { this->pool = pool; }
    virtual void Despawn();

protected:
    // Returns the object when its time is over.
    virtual Routine ExpireRoutine();
    virtual Routine DurationRoutine();

private:
    Ref<Pool> pool;
};
