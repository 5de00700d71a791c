#include "game/Scripts/GUI/FloatingGUI.h"

#include <algorithm>

#include "engine/scene/Pool.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TutorialHand.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

namespace {

ObjectHandle Key(const Object* owner) {
    if (!owner) owner = GameCamera::instance();
    return owner ? owner->Handle() : ObjectHandle{};
}

template <class T>
Ref<T> Spawned(const char* name) {
    Ref<SceneObject> object = Pools::Get("gui")->Spawn(name);
    return object->GetComponent<T>();
}

}  // namespace

// ---- Pointers ----

void FloatingGUI::ArrowShow(const Object* owner, SceneObject* target, const Vector3& offset, float rotation) {
    Hide(owner);
    if (!target) return;
    auto arrow = Spawned<FloatingElement>("TutorialArrow");
    arrow->Show();
    arrow->Set(target, offset, Easing::linear);
    arrow->GetObject()->SetLocalRotation(Quaternion::Euler(0, 0, rotation));
    Show(owner, target, arrow);
}

void FloatingGUI::ArrowShow(const Object* owner, const EntityBase* entity, const Vector3& offset,
                            float rotation) {
    Vector3 scaled = offset;
    auto data = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
    if (data) {
        Vector3 size = Vector3::Max(data->MapSize(), data->Settings()->WorldSize());
        scaled = Vector3::Max(offset, Vector3::Scale(offset, size));
    }
    ArrowShow(owner, entity ? entity->ViewGameObject() : nullptr, scaled, rotation);
}

void FloatingGUI::HandBegin(const Object* owner, SceneObject* target, Easing::EaseFunction easer,
                            const Vector3& offset) {
    Hide(owner);
    if (!target) return;
    auto hand = Spawned<TutorialHand>("VB3Arrow");
    hand->GetObject()->SetLocalScale({0.5f, 0.5f, 0.5f});
    hand->Show();
    hand->Set(target, offset, easer);
    Show(owner, target, hand);
    // It rests there before it goes on.
    HandAppend(owner, target, easer, offset);
}

void FloatingGUI::HandAppend(const Object* owner, SceneObject* target, Easing::EaseFunction easer,
                             const Vector3& offset) {
    FloatingElement* element = Get(owner);
    if (!element) return HandBegin(owner, target, easer, offset);
    if (target) element->Add(target, offset, easer);
}

// ---- Owners ----

FloatingElement* FloatingGUI::Get(const Object* owner) {
    ObjectHandle key = Key(owner);
    for (const Spawn& spawn : Spawns) {
        if (spawn.owner == key) return spawn.element;
    }
    return nullptr;
}

SceneObject* FloatingGUI::GetTarget(const Object* owner) {
    FloatingElement* element = Get(owner);
    return element ? element->Target() : nullptr;
}

void FloatingGUI::Show(const Object* owner, SceneObject* parent, FloatingElement* element) {
    Spawns.push_back({Key(owner), element});
    element->IsActive = true;
    element->IsVisible = IsVisible(owner);
    auto anchor = std::find_if(Shown.begin(), Shown.end(),
                               [parent](const Anchor& other) { return other.target == parent; });
    if (anchor == Shown.end()) anchor = Shown.insert(Shown.end(), Anchor{parent, {}});
    anchor->Items.emplace_back(element);
    anchor->Refresh();
    SetActive(element);
}

void FloatingGUI::Hide(const Object* owner) {
    if (FloatingElement* element = Get(owner)) Remove(element);
}

void FloatingGUI::Remove(FloatingElement* element) {
    std::erase_if(Spawns,
                  [element](const Spawn& spawn) { return !spawn.element || spawn.element == element; });
    for (Anchor& anchor : Shown) {
        if (std::erase(anchor.Items, Ref(element)) > 0) anchor.Refresh();
    }
    std::erase_if(Shown, [](const Anchor& anchor) { return anchor.Items.empty(); });
    bool wasActive = active == element;
    element->Hide();
    if (wasActive) SetActive();
}

void FloatingGUI::CheckUnused() {
    std::vector<Ref<FloatingElement>> unused;
    for (const Anchor& anchor : Shown) {
        if (!anchor.target) unused.insert(unused.end(), anchor.Items.begin(), anchor.Items.end());
    }
    for (const Ref<FloatingElement>& element : unused) {
        if (element) Remove(element);
    }
}

// ---- Which of them is seen ----

void FloatingGUI::Anchor::Refresh() const {
    bool isTaken = false;
    for (const Ref<FloatingElement>& item : Items) {
        if (!item) continue;
        bool isShown = !isTaken && item->IsActive && item->IsVisible;
        item->GetObject()->SetActive(isShown);
        isTaken = isTaken || isShown;
    }
}

void FloatingGUI::RefreshAll() {
    for (const Anchor& anchor : Shown) anchor.Refresh();
}

void FloatingGUI::SetActive(FloatingElement* element) {
    if (!element || active == element) return;
    bool isHandLeading = dynamic_cast<TutorialHand*>(active.Get()) && !dynamic_cast<TutorialHand*>(element);
    if (isHandLeading) {
        element->IsActive = false;
    } else {
        for (const Spawn& spawn : Spawns) {
            if (spawn.element) spawn.element->IsActive = spawn.element == element;
        }
        active = element;
    }
    RefreshAll();
}

void FloatingGUI::SetActive(const Object* owner) {
    SetActive(Get(owner));
}

void FloatingGUI::SetActive() {
    active = nullptr;
    for (const Spawn& spawn : Spawns) {
        if (spawn.element) spawn.element->IsActive = true;
    }
    RefreshAll();
}

void FloatingGUI::SetVisible(const Object* owner, bool isVisible) {
    ClearVisible(owner);
    Visibility.push_back({Key(owner), isVisible});
    if (FloatingElement* element = Get(owner)) element->IsVisible = isVisible;
    RefreshAll();
}

void FloatingGUI::ClearVisible(const Object* owner) {
    ObjectHandle key = Key(owner);
    std::erase_if(Visibility, [key](const Visible& record) {
        return record.owner == key || (record.owner.slot != 0 && !record.owner.IsAlive());
    });
}

bool FloatingGUI::IsVisible(const Object* owner) {
    ObjectHandle key = Key(owner);
    auto record = std::ranges::find(Visibility, key, &Visible::owner);
    return record == Visibility.end() || record->isVisible;
}
