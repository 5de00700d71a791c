#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

// A set of object trees that come and go together.
class Scene : public Object {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}

    std::string name;
    std::string DisplayName() const override { return name; }

    std::span<const Ref<SceneObject>> Roots() const { return roots.All(); }
    // By path from the roots: "Map/Buildings/House".
    SceneObject* Find(std::string_view path) const { return SceneObject::FindAmong(Roots(), path); }
    SceneObject* FindAnywhere(std::string_view objectName) const;

    // Brings in trees that were built outside, or roots of other scenes: those that are new wake in one
    // order.
    void Add(const std::vector<SceneObject*>& trees);
    SceneObject* Add(SceneObject* tree) {
        Add(std::vector<SceneObject*>{tree});
        return tree;
    }
    // A new empty object at the scene's root.
    SceneObject* AddObject(std::string objectName) { return Add(Create<SceneObject>(std::move(objectName))); }

protected:
    void Teardown() override;

private:
    friend class SceneObject;
    Siblings roots;
};

// The scenes that are loaded now, oldest first.
namespace Scenes {

const std::vector<Ref<Scene>>& Loaded();
Scene* Make(std::string name);
// Where new objects go when nobody says. Without any scene an empty one is made.
Scene* Active();
void SetActive(Scene* scene);
// Keeps a root object over changes of scene.
void KeepForever(SceneObject* object);
// Where those are; none when nothing is kept.
Scene* Forever();
// Both look through all loaded scenes.
SceneObject* Find(std::string_view path);
SceneObject* FindAnywhere(std::string_view objectName);

template <class T>
std::vector<T*> FindComponents(bool withInactive = false) {
    std::vector<T*> found;
    for (const Ref<Scene>& scene : Loaded()) {
        for (const Ref<SceneObject>& root : scene->Roots()) {
            std::vector<T*> more = root->GetComponentsInChildren<T>(withInactive);
            found.insert(found.end(), more.begin(), more.end());
        }
    }
    return found;
}
template <class T>
T* FindComponent(bool withInactive = false) {
    for (const Ref<Scene>& scene : Loaded()) {
        for (const Ref<SceneObject>& root : scene->Roots()) {
            if (T* found = root->GetComponentInChildren<T>(withInactive)) return found;
        }
    }
    return nullptr;
}

// Destroys every scene at once, for tests that begin a fresh world.
void Clear();

}  // namespace Scenes
