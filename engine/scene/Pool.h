#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class Pool;

// Components that want to know when their object is taken from its pool and put back.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnSpawned(Pool*) {}
    virtual void OnDespawned() {}
};

// Copies of templates that are used again instead of being destroyed. They rest below the pool's own object.
class Pool : public Component {
public:
    struct Stock {
        Ref<SceneObject> original;
        // How many copies are made when the pool wakes.
        int preload = 0;
        std::vector<Ref<SceneObject>> resting;
        void Fields(FieldVisitor& fields);
    };

    std::string poolName;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;

    // One of the templates that were authored here, preloaded or spawned before; none when there is none.
    SceneObject* Template(std::string_view name) const;
    // Makes copies ahead until so many rest.
    void Preload(SceneObject* original, int count);

    // An active copy under the parent, or under the pool without one.
    SceneObject* Spawn(SceneObject* original, SceneObject* parent = nullptr,
                       const Vector3& localPosition = {});
    // Takes a template of the content folder when the pool has none of this name.
    SceneObject* Spawn(std::string_view name, SceneObject* parent = nullptr,
                       const Vector3& localPosition = {});

    // At once, or after seconds of game time. The delay belongs to this spawn: it is void when the object has
    // been put back before. False when the object isn't out of this pool; then nothing happens.
    bool Despawn(SceneObject* object, float seconds = 0);

private:
    struct Spawned {
        Ref<SceneObject> object;
        Ref<SceneObject> original;
        std::int64_t number;
    };
    struct Due {
        double time;
        Ref<SceneObject> object;
        std::int64_t number;
    };

    Stock& StockOf(SceneObject* original);
    Spawned* FindSpawned(const SceneObject* object);
    SceneObject* MakeResting(SceneObject* original);

    std::vector<Stock> stocks;
    // By the slot of the copy.
    std::unordered_map<std::uint32_t, Spawned> spawned;
    std::vector<Due> due;
    std::int64_t count = 0;
};

namespace Pools {

// None when there is no pool of this name in the loaded scenes.
Pool* Find(std::string_view name);
// Made in the active scene when there is none.
Pool* Get(std::string_view name);

}  // namespace Pools
