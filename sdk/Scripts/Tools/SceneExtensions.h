#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

class Animator;
class Sprite;
struct AnimatorName;
enum class Icons : std::uint8_t;

// Calls after a time, routines that take turns, and what is often asked of scene objects.
namespace Extensions {

using Action = std::function<void()>;

// After seconds of game time, or in the next frame. It never comes when the owner is off now, or when its
// object is deactivated or destroyed by then.
RoutineHandle CallTimeout(Component* owner, Action method, float time = 0);
// After whole seconds of the game's clock, which also runs while the game is in the background.
RoutineHandle CallTimeoutByClock(Component* owner, Action method, float time);
Routine Caller(Action call, float timer);
Routine CallerClock(Action call, float timer);
// Starts nothing on a missing component, or one that is off.
RoutineHandle StartCoroutineSafe(Component* component, Routine routine);
// The new routine takes the place of the one in the slot.
void StartCoroutine(Component* behaviour, Routine routine, RoutineHandle& slot);
// Whether there was one.
bool StopCoroutine(RoutineHandle& slot);

// Among the direct children.
SceneObject* FindChild(const SceneObject* object, std::string_view name);
// The object itself or an active one below it.
SceneObject* FindChildGameObject(SceneObject* object, std::string_view name);
// None, and nothing is copied, when the classes differ.
Component* GetCopyOf(Ref<Component> component, Ref<const Component> other);
Component* AddComponent(Ref<SceneObject> object, Ref<const Component> toAdd);
template <class T>
T* GetComponentForced(Ref<SceneObject> object) {
    T* component = object->GetComponent<T>();
    return component ? component : object->AddComponent<T>();
}
// The name of the template from which the object was copied.
std::string GetPrefabName(Ref<const SceneObject> instance);
bool HasParameter(const Animator* animator, AnimatorName name);

std::string Localize(std::string_view tag);
// With its first letter as a capital.
std::string CapitalLocalize(std::string_view tag);
// As it is shown in bubbles.
const Sprite* GetSprite(Icons icon);

// Whether the two have a bit in common; the sign's bit doesn't count.
template <class Enumeration>
bool CheckFlag(Enumeration value, Enumeration flag) {
    return (std::int32_t(value) & std::int32_t(flag)) > 0;
}

}  // namespace Extensions

namespace Helper {

void SetActiveGameObjects(const std::vector<Ref<SceneObject>>& objects, bool isActive);
// Every object of the tree that carries such a component, the first one included.
template <class T>
void DestroyChildsOfGameObject(Ref<SceneObject> object) {
    for (T* component : object->GetComponentsInChildren<T>(true)) Destroy(component->GetObject());
}

}  // namespace Helper
