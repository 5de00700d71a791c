#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Pool.h"

// The base of widgets that come from a pool and return to it.
class SpawnableUI : public Component, public IPoolable {
public:
    void OnSpawned(Pool* pool) override { this->pool = pool; }
    virtual void Despawn() {
        if (pool) pool->Despawn(GetObject());
    }

private:
    Ref<Pool> pool;
};
