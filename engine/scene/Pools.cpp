#include "engine/scene/Pools.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/base/Time.h"
#include "engine/content/Content.h"
#include "engine/scene/Scene.h"

namespace {

struct Spawned {
    // The pool it goes back to.
    std::uint32_t pool;
    std::int64_t number;
};

struct Due {
    double time;
    Ref<SceneObject> object;
    std::int64_t number;
};

struct State {
    // By the slots of the original and of the copy; both outlive their entries or are checked by reference.
    std::unordered_map<std::uint32_t, std::vector<Ref<SceneObject>>> resting;
    std::unordered_map<std::uint32_t, Spawned> spawned;
    std::vector<Due> due;
    Ref<SceneObject> shelf;
    std::int64_t count = 0;
};

State state;

SceneObject* Shelf() {
    if (!state.shelf) {
        state.shelf = Scenes::Active()->AddObject("Pools");
        state.shelf->SetActive(false);
        Scenes::KeepForever(state.shelf);
    }
    return state.shelf;
}

template <class Call>
void Tell(SceneObject* object, Call call) {
    for (IPoolable* poolable : object->GetComponentsInChildren<IPoolable>(true)) call(*poolable);
}

}  // namespace

SceneObject* Pools::Spawn(SceneObject* original, SceneObject* parent, const Vector3& localPosition) {
    if (!original) return nullptr;
    std::uint32_t pool = original->Handle().slot;
    std::vector<Ref<SceneObject>>& resting = state.resting[pool];
    std::erase(resting, nullptr);
    SceneObject* object = nullptr;
    if (resting.empty()) {
        object = original->Copy();
        object->name = original->name;
    } else {
        object = resting.back();
        resting.pop_back();
    }
    state.spawned[object->Handle().slot] = {pool, ++state.count};
    object->SetLocalPosition(localPosition);
    object->SetLocalRotation(original->LocalRotation());
    object->SetLocalScale(original->LocalScale());
    if (parent) {
        object->SetParent(parent, Keep::Local);
    } else {
        Scenes::Active()->Add(object);
    }
    object->SetActive(true);
    Tell(object, [](IPoolable& poolable) { poolable.OnSpawned(); });
    return object;
}

SceneObject* Pools::Spawn(std::string_view templateName, SceneObject* parent, const Vector3& localPosition) {
    return Spawn(Content::Template(templateName), parent, localPosition);
}

void Pools::Preload(SceneObject* original, int count) {
    std::vector<Ref<SceneObject>>& resting = state.resting[original->Handle().slot];
    while (int(resting.size()) < count) {
        SceneObject* object = original->Copy();
        object->name = original->name;
        object->SetActive(false);
        object->SetParent(Shelf(), Keep::Local);
        resting.emplace_back(object);
    }
}

void Pools::Despawn(SceneObject* object, float seconds) {
    if (!object || !object->IsAlive()) return;
    auto found = state.spawned.find(object->Handle().slot);
    if (found == state.spawned.end()) return Destroy(object, seconds);
    if (seconds > 0) {
        state.due.push_back({Time::Now() + seconds, object, found->second.number});
        return;
    }
    std::uint32_t pool = found->second.pool;
    state.spawned.erase(found);
    Tell(object, [](IPoolable& poolable) { poolable.OnDespawned(); });
    if (!object->IsAlive()) return;
    object->SetActive(false);
    object->SetParent(Shelf(), Keep::Local);
    state.resting[pool].emplace_back(object);
}

void Pools::Step() {
    for (std::size_t i = 0; i < state.due.size();) {
        if (state.due[i].time > Time::Now()) {
            ++i;
            continue;
        }
        Due due = state.due[i];
        state.due.erase(state.due.begin() + std::ptrdiff_t(i));
        if (!due.object) continue;
        auto found = state.spawned.find(due.object->Handle().slot);
        if (found != state.spawned.end() && found->second.number == due.number) Despawn(due.object);
    }
}

void Pools::Clear() {
    state = {};
}
