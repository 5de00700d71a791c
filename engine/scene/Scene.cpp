#include "engine/scene/Scene.h"

#include "engine/scene/SceneLoading.h"

namespace {

struct State {
    std::vector<Ref<Scene>> loaded;
    Ref<Scene> active;
    Ref<Scene> forever;
};

State state;

}  // namespace

SceneObject* Scene::FindAnywhere(std::string_view objectName) const {
    for (const Ref<SceneObject>& root : Roots()) {
        if (root->name == objectName) return root;
        if (SceneObject* found = root->FindDescendant(objectName)) return found;
    }
    return nullptr;
}

void Scene::Add(const std::vector<SceneObject*>& trees) {
    std::vector<Ref<SceneObject>> added;
    for (SceneObject* tree : trees) {
        if (tree->scene == this && !tree->parent) continue;
        tree->LeaveSiblings();
        tree->parent = nullptr;
        tree->scene = this;
        tree->PlacementChanged();
        roots.Add(tree);
        if (!tree->activeInScene) added.emplace_back(tree);
    }
    SceneObject::Activate(added);
}

void Scene::Teardown() {
    // Hooks may add more meanwhile.
    while (roots.Count() > 0) {
        Siblings leaving = std::exchange(roots, {});
        for (const Ref<SceneObject>& root : leaving.All()) DestroyNow(root);
    }
    std::erase(state.loaded, this);
    Invalidate();
}

const std::vector<Ref<Scene>>& Scenes::Loaded() {
    return state.loaded;
}

Scene* Scenes::Make(std::string name) {
    auto* scene = Create<Scene>(std::move(name));
    state.loaded.emplace_back(scene);
    return scene;
}

Scene* Scenes::Active() {
    if (!state.active) state.active = state.loaded.empty() ? Make("Scene") : state.loaded.back().Get();
    return state.active;
}

void Scenes::SetActive(Scene* scene) {
    state.active = scene;
}

void Scenes::KeepForever(SceneObject* object) {
    if (!state.forever) {
        Scene* active = Active();
        state.forever = Make("Forever");
        state.active = active;
    }
    state.forever->Add(object);
}

Scene* Scenes::Forever() {
    return state.forever;
}

SceneObject* Scenes::Find(std::string_view path) {
    for (const Ref<Scene>& scene : state.loaded) {
        if (SceneObject* found = scene->Find(path)) return found;
    }
    return nullptr;
}

SceneObject* Scenes::FindAnywhere(std::string_view objectName) {
    for (const Ref<Scene>& scene : state.loaded) {
        if (SceneObject* found = scene->FindAnywhere(objectName)) return found;
    }
    return nullptr;
}

void Scenes::Clear() {
    StopLoading();
    while (!state.loaded.empty()) DestroyNow(state.loaded.back());
}
