/*
 * Small helpers for scripts: delayed calls, lookups and copies in the scene, and shortcuts to
 * texts and pictures. A delayed call wraps its action in a routine, which starts through
 * StartCoroutineSafe and so only on an enabled component. The caller gets a handle, by which the
 * call can be stopped before it happens.
 */
#include "sdk/Scripts/Tools/SceneExtensions.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/motion/Animator.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"

// ---- Timed calls ----

Routine Extensions::Caller(Action call, float timer) {
    co_await Seconds(timer);
    if (call) call();
}

Routine Extensions::CallerClock(Action call, float timer) {
    co_await NextFrame();
    if (timer > 0) {
        // Only whole seconds count: 0.5 becomes 0, the target is already reached, and the call
        // comes right after the one frame waited above.
        std::int64_t length = Truncate(timer);
        std::int64_t target = Clocks::time + length;
        while (Clocks::time < target) {
            // The clock is looked at once a second, so the call can come somewhat after the
            // target. Limited may move the target between two looks.
            co_await Seconds(1);
            target = Clocks::Limited(target, length);
        }
    }
    if (call) call();
}

RoutineHandle Extensions::CallTimeout(Component* owner, Action method, float time) {
    // With an absent or disabled owner the handle is empty and the method is never called.
    return StartCoroutineSafe(owner, Caller(std::move(method), time));
}

RoutineHandle Extensions::CallTimeoutByClock(Component* owner, Action method, float time) {
    return StartCoroutineSafe(owner, CallerClock(std::move(method), time));
}

RoutineHandle Extensions::StartCoroutineSafe(Component* component, Routine routine) {
    // It may ask while it wakes, before it runs.
    if (!component || !component->IsEnabled()) return {};
    return StartRoutine(component, std::move(routine));
}

void Extensions::StartCoroutine(Component* behaviour, Routine routine, RoutineHandle& slot) {
    // The old routine ends first, so a slot never runs two. It ends even when the new one is
    // refused, which leaves the slot empty.
    slot.Stop();
    slot = StartCoroutineSafe(behaviour, std::move(routine));
}

bool Extensions::StopCoroutine(RoutineHandle& slot) {
    // Must be asked before the slot is cleared, as afterwards it is always empty.
    bool held = bool(slot);
    slot.Stop();
    slot = {};
    return held;
}

// ---- Scene objects ----

SceneObject* Extensions::FindChild(const SceneObject* object, std::string_view name) {
    if (!object) return nullptr;
    // Looks at direct children only, and the first of several with the same name wins.
    for (const Ref<SceneObject>& child : object->Children()) {
        if (child->name == name) return child;
    }
    return nullptr;
}

SceneObject* Extensions::FindChildGameObject(SceneObject* object, std::string_view name) {
    if (!object || !object->IsActiveInScene()) return nullptr;
    // The object itself is tried before its descendants.
    return object->name == name ? object : object->FindDescendant(name, false);
}

Component* Extensions::GetCopyOf(Ref<Component> component, Ref<const Component> other) {
    // The classes must be the very same; a derived one isn't accepted, and then nothing is copied.
    if (&component->GetClass() != &other->GetClass()) return nullptr;
    CopyFields(*component, *other, {});
    return component;
}

Component* Extensions::AddComponent(Ref<SceneObject> object, Ref<const Component> toAdd) {
    return GetCopyOf(object->AddComponent(toAdd->GetClass()), toAdd);
}

std::string Extensions::GetPrefabName(Ref<const SceneObject> instance) {
    std::string name = instance->name;
    // The last mark counts, and whatever follows it goes too: "Tree(Clone)(Clone)" becomes
    // "Tree(Clone)", and "Tree(Clone) 2" becomes "Tree".
    std::size_t end = name.rfind("(Clone)");
    // Something must stand before it.
    return end == std::string::npos || end == 0 ? name : name.substr(0, end);
}

bool Extensions::HasParameter(const Animator* animator, AnimatorName name) {
    return animator && animator->HasParameter(name);
}

void Helper::SetActiveGameObjects(const std::vector<Ref<SceneObject>>& objects, bool isActive) {
    for (const Ref<SceneObject>& object : objects) object->SetActive(isActive);
}

// ---- Texts and pictures ----

std::string Extensions::Localize(std::string_view tag) {
    return Language::Get(tag);
}
std::string Extensions::CapitalLocalize(std::string_view tag) {
    // The translated text is capitalised, not the tag, which must reach the lookup unchanged.
    return Text::Capitalise(Localize(tag));
}
const Sprite* Extensions::GetSprite(Icons icon) {
    return Bubbles::GetSprite(icon);
}
