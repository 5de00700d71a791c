#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"

// ---- Tree ----

const SceneObject* SceneObject::Root() const {
    const SceneObject* root = this;
    while (root->parent) root = root->parent;
    return root;
}

// Numbers are never used twice, so that a tree that changes roots is seen to have changed.
void SceneObject::TreeChanged() const {
    static std::uint32_t last = 0;
    Root()->treeVersion = ++last;
}

Siblings* SceneObject::GetSiblings() const {
    if (parent) return &parent->children;
    return scene ? &scene->roots : nullptr;
}

int SceneObject::SiblingIndex() const {
    const Siblings* siblings = GetSiblings();
    return siblings ? siblings->IndexOf(this) : 0;
}

void SceneObject::SetSiblingIndex(int index) {
    Siblings* siblings = GetSiblings();
    if (!siblings) return;
    siblings->Move(this, index);
    TreeChanged();
}

void SceneObject::LeaveSiblings() {
    TreeChanged();
    if (Siblings* siblings = GetSiblings()) siblings->Remove(this);
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
    if (newParent == parent || (newParent && newParent->IsChildOf(this))) return;
    Vector3 position = Position();
    Quaternion rotation = Rotation();
    Vector3 scale = Scale();
    Scene* currentScene = GetScene();

    LeaveSiblings();
    parent = newParent;
    scene = newParent ? nullptr : currentScene;
    if (Siblings* siblings = GetSiblings()) siblings->Add(this);
    TreeChanged();
    PlacementChanged();
    if (keep == Keep::World) {
        Vector3 outer = parent ? parent->Scale() : Vector3::One();
        auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
        localScale = {divide(scale.x, outer.x), divide(scale.y, outer.y), divide(scale.z, outer.z)};
        SetRotation(rotation);
        SetPosition(position);
    }
    RefreshActivity();
}

bool SceneObject::IsChildOf(const SceneObject* other) const {
    for (const SceneObject* object = this; object; object = object->parent) {
        if (object == other) return true;
    }
    return false;
}

Scene* SceneObject::GetScene() const {
    return Root()->scene;
}

SceneObject* SceneObject::FindAmong(std::span<const Ref<SceneObject>> objects, std::string_view path) {
    std::size_t end = path.find('/');
    std::string_view first = path.substr(0, end);
    for (const Ref<SceneObject>& object : objects) {
        if (object->name != first) continue;
        if (end == std::string_view::npos) return object;
        if (SceneObject* found = object->FindChild(path.substr(end + 1))) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindDescendant(std::string_view wanted, bool withInactive) const {
    for (const Ref<SceneObject>& child : Children()) {
        if (!withInactive && !child->active) continue;
        if (child->name == wanted) return child;
        if (SceneObject* found = child->FindDescendant(wanted, withInactive)) return found;
    }
    return nullptr;
}

// ---- Activity ----

void SceneObject::SetActive(bool value) {
    if (active == value) return;
    active = value;
    TreeChanged();
    RefreshActivity();
}

void SceneObject::RefreshActivity() {
    bool wanted = active && (parent ? parent->activeInScene : scene.Get() != nullptr);
    if (wanted == activeInScene) return;
    if (wanted) {
        Activate({this});
    } else {
        Deactivate();
    }
}

void SceneObject::MarkActive(std::vector<Ref<Component>>& toWake) {
    if (!active || activeInScene) return;
    activeInScene = true;
    toWake.insert(toWake.end(), components.begin(), components.end());
    for (const Ref<SceneObject>& child : Children()) child->MarkActive(toWake);
}

void SceneObject::Activate(const std::vector<Ref<SceneObject>>& trees) {
    std::vector<Ref<Component>> toWake;
    for (const Ref<SceneObject>& tree : trees) tree->MarkActive(toWake);
    std::stable_sort(toWake.begin(), toWake.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
        return a->GetClass().wakeOrder < b->GetClass().wakeOrder;
    });
    for (const Ref<Component>& component : toWake) {
        // Somebody who woke earlier may have deactivated or destroyed it.
        if (component && component->owner->activeInScene) component->Wake();
    }
}

void SceneObject::Deactivate() {
    std::vector<SceneObject*> objects;
    CollectTree(objects);
    std::vector<Ref<Component>> toRest;
    for (SceneObject* object : objects) {
        if (!object->activeInScene) continue;
        object->activeInScene = false;
        toRest.insert(toRest.end(), object->components.begin(), object->components.end());
    }
    for (const Ref<Component>& component : toRest) {
        // A hook may have activated the object again.
        if (!component || component->owner->activeInScene) continue;
        component->Rest();
        StopRoutines(component);
    }
}

void SceneObject::CollectTree(std::vector<SceneObject*>& objects) {
    objects.push_back(this);
    for (const Ref<SceneObject>& child : Children()) {
        if (child) child->CollectTree(objects);
    }
}

void SceneObject::Teardown() {
    for (const SceneObject* object = this; object; object = object->parent) {
        if (object->tearingDown) return;
    }
    tearingDown = true;
    if (activeInScene) Deactivate();
    std::vector<SceneObject*> objects;
    CollectTree(objects);
    for (SceneObject* object : objects) {
        // A hook may have saved it by giving it another parent.
        if (!object->IsChildOf(this)) continue;
        std::vector<Ref<Component>> leaving = object->components;
        for (const Ref<Component>& component : leaving) {
            if (component) component->Leave();
        }
    }
    LeaveSiblings();
    parent = nullptr;
    scene = nullptr;
    // Hooks may have added children meanwhile.
    objects.clear();
    CollectTree(objects);
    for (SceneObject* object : objects) {
        for (const Ref<Component>& component : object->components) {
            if (component) component->Invalidate();
        }
        object->Invalidate();
    }
}

// ---- Placement ----

void SceneObject::PlacementChanged() {
    if (!placementKnown) return;
    placementKnown = false;
    for (const Ref<SceneObject>& child : Children()) child->PlacementChanged();
}

const Matrix4x4& SceneObject::LocalToWorld() const {
    if (!placementKnown) {
        localToWorld = Matrix4x4::Placement(localPosition, localRotation, localScale);
        if (parent) localToWorld = parent->LocalToWorld() * localToWorld;
        placementKnown = true;
    }
    return localToWorld;
}

void SceneObject::SetLocalPosition(const Vector3& value) {
    localPosition = value;
    moved = true;
    PlacementChanged();
}
void SceneObject::PlaceByLayout(const Vector3& local) {
    moved = false;
    if (localPosition == local) return;
    localPosition = local;
    PlacementChanged();
}
void SceneObject::SetLocalRotation(const Quaternion& value) {
    localRotation = value;
    PlacementChanged();
}
void SceneObject::SetLocalScale(const Vector3& value) {
    localScale = value;
    PlacementChanged();
}

Vector3 SceneObject::Position() const {
    return parent ? LocalToWorld().Position() : localPosition;
}
Quaternion SceneObject::Rotation() const {
    return parent ? parent->Rotation() * localRotation : localRotation;
}
Vector3 SceneObject::Scale() const {
    return parent ? Vector3::Scale(parent->Scale(), localScale) : localScale;
}

void SceneObject::SetPosition(const Vector3& value) {
    SetLocalPosition(parent ? parent->ToLocal(value) : value);
}
void SceneObject::SetRotation(const Quaternion& value) {
    SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

Vector3 SceneObject::ToWorld(const Vector3& local) const {
    return LocalToWorld().TransformPoint(local);
}
Vector3 SceneObject::ToLocal(const Vector3& world) const {
    return LocalToWorld().Inverse().TransformPoint(world);
}

// ---- Components ----

Component* SceneObject::AddComponent(const ClassInfo& info) {
    if (!info.create) throw std::logic_error("Components of the class " + info.name + " can't be made");
    auto* component = static_cast<Component*>(info.create());
    component->owner = this;
    components.emplace_back(component);
    TreeChanged();
    if (activeInScene) component->Wake();
    return component;
}

bool SceneObject::CallByName(std::string_view method, const CallArgument& argument) {
    bool answered = false;
    std::vector<Ref<Component>> receivers = components;
    for (const Ref<Component>& component : receivers) {
        if (component && CallMethod(*component, method, argument)) answered = true;
    }
    return answered;
}

// ---- Copies ----

SceneObject* SceneObject::Copy(SceneObject* newParent) const {
    LinkMap links;
    std::vector<std::pair<Object*, const Object*>> copied;
    SceneObject* copy = CopyTree(links, copied);
    links.Sort();
    for (auto [to, from] : copied) CopyFields(*to, *from, links);
    copy->name = name + "(Clone)";
    if (newParent) copy->SetParent(newParent, Keep::Local);
    return copy;
}

SceneObject* SceneObject::CopyTree(LinkMap& links,
                                   std::vector<std::pair<Object*, const Object*>>& copied) const {
    auto* copy = Create<SceneObject>(name);
    copy->tag = tag;
    copy->layer = layer;
    copy->active = active;
    copy->localPosition = localPosition;
    copy->moved = moved;
    copy->localRotation = localRotation;
    copy->localScale = localScale;
    links.Add(this, copy);
    copy->components.reserve(components.size());
    for (const Ref<Component>& component : components) {
        Component* copiedComponent = copy->AddComponent(component->GetClass());
        copiedComponent->enabled = component->enabled;
        links.Add(component, copiedComponent);
        copied.emplace_back(copiedComponent, component);
    }
    copy->children.Reserve(ChildCount());
    for (const Ref<SceneObject>& child : Children()) {
        SceneObject* copiedChild = child->CopyTree(links, copied);
        copiedChild->parent = copy;
        copy->children.Add(copiedChild);
    }
    return copy;
}
