#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/motion/Easing.h"

class EntityBase;
class FloatingElement;
class SceneObject;

// The pointers that lead the player: an arrow, or a hand that shows a way. Each owner has at most one, and
// each target shows at most one. Without an owner they belong to the town's camera.
class FloatingGUI {
public:
    static void ArrowShow(const Object* owner, SceneObject* target, const Vector3& offset = {},
                          float rotation = 0);
    // Further off for larger buildings.
    static void ArrowShow(const Object* owner, const EntityBase* entity, const Vector3& offset = {},
                          float rotation = 0);
    static void HandBegin(const Object* owner, SceneObject* target, Easing::EaseFunction easer = nullptr,
                          const Vector3& offset = {});
    // Begins the hand when the owner has no pointer.
    static void HandAppend(const Object* owner, SceneObject* target, Easing::EaseFunction easer = nullptr,
                           const Vector3& offset = {});
    static void Hide(const Object* owner);

    static FloatingElement* Get(const Object* owner);
    static bool DoesExists(const Object* owner) { return Get(owner) != nullptr; }
    static SceneObject* GetTarget(const Object* owner);

    // Other widgets are hidden while one has the focus. A hand keeps it from arrows.
    static void SetActive(FloatingElement* element);
    static void SetActive(const Object* owner);
    static void SetActive();

    // Also holds for pointers that the owner shows later, until it is cleared.
    static void SetVisible(const Object* owner, bool isVisible);
    static void ClearVisible(const Object* owner);
    static bool IsVisible(const Object* owner);

    // Takes widgets away whose target is gone.
    static void CheckUnused();

private:
    struct Spawn {
        ObjectHandle owner;
        Ref<FloatingElement> element;
    };
    struct Visible {
        ObjectHandle owner;
        bool isVisible;
    };
    // In the order in which they were shown.
    struct Anchor {
        Ref<SceneObject> target;
        std::vector<Ref<FloatingElement>> Items;
        void Refresh() const;
    };

    static void Show(const Object* owner, SceneObject* parent, FloatingElement* element);
    static void Remove(FloatingElement* element);
    static void RefreshAll();

    inline static Static<std::vector<Spawn>> Spawns;
    inline static Static<std::vector<Visible>> Visibility;
    inline static Static<std::vector<Anchor>> Shown;
    inline static Static<Ref<FloatingElement>> active;
};
