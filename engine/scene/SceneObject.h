#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Matrix4x4.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Siblings.h"

class LinkMap;
class Scene;
struct CallArgument;

enum class Keep { World, Local };

// A named place in a scene, with children and components. Roots belong to a scene; a tree without one is a
// template or still being built, and its components get no hook calls.
class SceneObject : public Object {
public:
    explicit SceneObject(std::string name = {}) : name(std::move(name)) {}

    std::string name;
    std::string tag;
    int layer = 0;

    std::string DisplayName() const override { return name; }
    // Whether its bit is set in the mask.
    bool IsOnLayer(int mask) const { return mask >> (layer & 31) & 1; }

    // ---- Tree ----
    SceneObject* GetParent() const { return parent; }
    int ChildCount() const { return children.Count(); }
    SceneObject* GetChild(int index) const { return children.At(index); }
    std::span<const Ref<SceneObject>> Children() const { return children.All(); }
    int SiblingIndex() const;
    // Clamped to the siblings there are.
    void SetSiblingIndex(int index);
    // None makes it a root of the scene it is in.
    void SetParent(SceneObject* newParent, Keep keep = Keep::World);
    bool IsChildOf(const SceneObject* other) const;
    Scene* GetScene() const;
    // Another number after each change of what is in the whole tree, active or enabled, and in which order.
    std::uint32_t TreeVersion() const { return Root()->treeVersion; }

    // Direct child by name, or a path of names "a/b/c".
    SceneObject* FindChild(std::string_view path) const { return FindAmong(Children(), path); }
    // The same among the roots of a scene.
    static SceneObject* FindAmong(std::span<const Ref<SceneObject>> objects, std::string_view path);
    SceneObject* FindDescendant(std::string_view wanted, bool withInactive = true) const;

    // ---- Activity ----
    bool IsActive() const { return active; }
    bool IsActiveInScene() const { return activeInScene; }
    void SetActive(bool value);

    // ---- Placement ----
    const Vector3& LocalPosition() const { return localPosition; }
    const Quaternion& LocalRotation() const { return localRotation; }
    const Vector3& LocalScale() const { return localScale; }
    void SetLocalPosition(const Vector3& value);
    void SetLocalRotation(const Quaternion& value);
    void SetLocalScale(const Vector3& value);
    Vector3 Position() const;
    Quaternion Rotation() const;
    // The product of the scales above it; exact as long as no rotation stands between uneven scales.
    Vector3 Scale() const;
    void SetPosition(const Vector3& value);
    void SetRotation(const Quaternion& value);
    // Whether its position was set since a layout last placed it.
    bool WasMoved() const { return moved; }
    void PlaceByLayout(const Vector3& local);
    const Matrix4x4& LocalToWorld() const;
    Vector3 ToWorld(const Vector3& local) const;
    Vector3 ToLocal(const Vector3& world) const;

    // ---- Components ----
    // On an active object the component wakes and is enabled before this returns.
    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(ClassInfo::Of<T>()));
    }
    Component* AddComponent(const ClassInfo& info);
    const std::vector<Ref<Component>>& Components() const { return components; }

    // By exact class, base class or interface. None found is none.
    template <class T>
    Ref<T> GetComponent() const {
        for (const Ref<Component>& component : components) {
            if (T* found = dynamic_cast<T*>(component.Get())) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    // Depth first, itself first.
    template <class T>
    Ref<T> GetComponentInChildren(bool withInactive = false) const {
        if (!withInactive && !activeInScene) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (const Ref<SceneObject>& child : Children()) {
            if (T* found = child->GetComponentInChildren<T>(withInactive)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool withInactive = false) const {
        std::vector<T*> found;
        CollectInChildren(found, withInactive);
        return found;
    }
    // Itself first, then upwards.
    template <class T>
    Ref<T> GetComponentInParent() const {
        for (const SceneObject* object = this; object; object = object->parent) {
            if (T* found = object->GetComponent<T>()) return found;
        }
        return nullptr;
    }

    // Calls the method of this name on every component that has it.
    bool CallByName(std::string_view method, const CallArgument& argument);

    // An independent copy of the tree, named after this one with "(Clone)": authored fields and records are
    // copied, links inside the tree lead to the copies. Without a parent it is in no scene yet: Scene::Add
    // brings it in.
    SceneObject* Copy(SceneObject* newParent = nullptr) const;

protected:
    void Teardown() override;

private:
    friend class Component;
    friend class Scene;
    friend class Siblings;

    template <class T>
    void Collect(std::vector<T*>& found) const {
        for (const Ref<Component>& component : components) {
            if (T* match = dynamic_cast<T*>(component.Get())) found.push_back(match);
        }
    }
    template <class T>
    void CollectInChildren(std::vector<T*>& found, bool withInactive) const {
        if (!withInactive && !activeInScene) return;
        Collect(found);
        for (const Ref<SceneObject>& child : Children()) child->CollectInChildren(found, withInactive);
    }

    static void Activate(const std::vector<Ref<SceneObject>>& trees);
    void MarkActive(std::vector<Ref<Component>>& toWake);
    void Deactivate();
    void RefreshActivity();
    void CollectTree(std::vector<SceneObject*>& objects);
    Siblings* GetSiblings() const;
    void LeaveSiblings();
    void PlacementChanged();
    const SceneObject* Root() const;
    void TreeChanged() const;
    SceneObject* CopyTree(LinkMap& links, std::vector<std::pair<Object*, const Object*>>& copied) const;

    SceneObject* parent = nullptr;
    Ref<Scene> scene;  // of a root
    Siblings children;
    std::uint32_t place = 0;  // among its siblings
    std::vector<Ref<Component>> components;

    Vector3 localPosition{0, 0, 0};
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    mutable Matrix4x4 localToWorld;
    mutable bool placementKnown = false;

    bool active = true;
    bool activeInScene = false;
    bool tearingDown = false;
    bool moved = false;
    mutable std::uint32_t treeVersion = 0;  // of a root
};

template <class T>
Ref<T> Component::GetComponent() const {
    return owner->GetComponent<T>();
}
