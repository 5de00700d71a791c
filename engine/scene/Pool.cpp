#include "engine/scene/Pool.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/content/Content.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scene.h"

namespace {

// Those that are awake, so that finding one needs no walk through the scenes.
std::vector<Ref<Pool>> pools;

template <class Call>
void Tell(const char* hook, SceneObject* object, Call call) {
    for (IPoolable* poolable : object->GetComponents<IPoolable>()) {
        Ref<Component> component = dynamic_cast<Component*>(poolable);
        if (component) Hooks::Guard(hook, component.Get(), [&] { call(*poolable); });
    }
}

}  // namespace

void Pool::Stock::Fields(FieldVisitor& fields) {
    fields("template", original)("preload", preload);
}

void Pool::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("poolName", poolName)("templates", stocks);
}

void Pool::OnWake() {
    std::erase(pools, nullptr);
    pools.emplace_back(this);
    for (std::size_t i = 0; i < stocks.size(); ++i) {
        if (stocks[i].original) Preload(stocks[i].original, stocks[i].preload);
    }
}

SceneObject* Pool::Template(std::string_view name) const {
    for (const Stock& stock : stocks) {
        if (stock.original && stock.original->name == name) return stock.original;
    }
    return nullptr;
}

Pool::Stock& Pool::StockOf(SceneObject* original) {
    for (Stock& stock : stocks) {
        if (stock.original == original) return stock;
    }
    return stocks.emplace_back(Stock{original});
}

Pool::Spawned* Pool::FindSpawned(const SceneObject* object) {
    auto found = object ? spawned.find(object->Handle().slot) : spawned.end();
    // Another object may have come into the slot of a copy that was destroyed.
    return found != spawned.end() && found->second.object == object ? &found->second : nullptr;
}

SceneObject* Pool::MakeResting(SceneObject* original) {
    SceneObject* object = original->Copy();
    object->name = original->name;
    object->SetActive(false);
    object->SetParent(GetObject(), Keep::Local);
    return object;
}

void Pool::Preload(SceneObject* original, int number) {
    std::vector<Ref<SceneObject>>& resting = StockOf(original).resting;
    std::erase(resting, nullptr);
    while (int(resting.size()) < number) resting.emplace_back(MakeResting(original));
}

SceneObject* Pool::Spawn(SceneObject* original, SceneObject* parent, const Vector3& localPosition) {
    if (!original) return nullptr;
    Preload(original, 1);
    std::vector<Ref<SceneObject>>& resting = StockOf(original).resting;
    Ref<SceneObject> object = resting.back();
    resting.pop_back();
    spawned[object->Handle().slot] = {object, original, ++count};

    object->SetLocalPosition(localPosition);
    object->SetLocalRotation(original->LocalRotation());
    object->SetLocalScale(original->LocalScale());
    object->SetParent(parent ? parent : GetObject(), Keep::Local);
    object->SetActive(true);
    if (object) Tell("OnSpawned", object, [this](IPoolable& poolable) { poolable.OnSpawned(this); });
    return object;
}

SceneObject* Pool::Spawn(std::string_view name, SceneObject* parent, const Vector3& localPosition) {
    SceneObject* original = Template(name);
    return Spawn(original ? original : Content::Template(name), parent, localPosition);
}

bool Pool::Despawn(SceneObject* object, float seconds) {
    Spawned* found = FindSpawned(object);
    if (!found) return false;
    if (seconds > 0) {
        due.push_back({Time::Now() + seconds, object, found->number});
        return true;
    }
    Ref<SceneObject> original = found->original;
    Ref<SceneObject> leaving = object;
    spawned.erase(object->Handle().slot);
    Tell("OnDespawned", object, [](IPoolable& poolable) { poolable.OnDespawned(); });
    if (leaving) leaving->SetActive(false);
    if (!leaving) return true;
    if (original) {
        leaving->SetParent(GetObject(), Keep::Local);
        StockOf(original).resting.emplace_back(leaving);
    } else {
        Destroy(leaving);
    }
    return true;
}

void Pool::Update() {
    auto first = std::stable_partition(due.begin(), due.end(),
                                       [](const Due& entry) { return entry.time > Time::Now(); });
    // Hooks may ask for more.
    std::vector<Due> now(first, due.end());
    due.erase(first, due.end());
    for (const Due& entry : now) {
        Spawned* found = FindSpawned(entry.object);
        if (found && found->number == entry.number) Despawn(entry.object);
    }
}

Pool* Pools::Find(std::string_view name) {
    for (const Ref<Pool>& pool : pools) {
        if (pool && pool->poolName == name) return pool;
    }
    // One that hasn't been awake yet.
    for (Pool* pool : Scenes::FindComponents<Pool>(true)) {
        if (pool->poolName == name) return pool;
    }
    return nullptr;
}

Pool* Pools::Get(std::string_view name) {
    if (Pool* pool = Find(name)) return pool;
    auto* pool = Scenes::Active()->AddObject(std::string(name))->AddComponent<Pool>();
    pool->poolName = name;
    return pool;
}
