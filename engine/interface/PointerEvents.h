#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Vector2.h"

class SceneObject;

// What a finger or the mouse did. Positions are pixels from the bottom left.
struct PointerEvent {
    int finger = 0;
    Vector2 position;
    Vector2 pressPosition;
    // Since its last event.
    Vector2 delta;
    // Of the wheel, positive away from the player.
    float scroll = 0;
    // The widget under the pointer, and the one under it when it was pressed; none while it is up.
    Ref<SceneObject> hit;
    Ref<SceneObject> pressed;

    // Whether the pointer is on the object or anything below it.
    bool IsOver(const SceneObject* object) const;
};

// Components implement what they want to hear of. An event goes to the topmost widget under the pointer or,
// when that doesn't handle it, to the nearest object above it in the tree that does.
struct IPointerDown {
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
// To the one that was pressed, also when the pointer has left it or something else is being dragged by now.
struct IPointerUp {
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
// Pressed and released on the same widget, without a drag in between.
struct IPointerClick {
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IPointerEnter {
    virtual ~IPointerEnter() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
    virtual ~IPointerExit() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
// Drags go to the nearest object with an IDrag.
struct IBeginDrag {
    virtual ~IBeginDrag() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
    virtual ~IDrag() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
    virtual ~IEndDrag() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IScroll {
    virtual ~IScroll() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};
// A widget stays selected until something else is pressed.
struct IDeselect {
    virtual ~IDeselect() = default;
    virtual void OnDeselect() = 0;
};
// The selected widget gets what is typed.
struct ITyping {
    virtual ~ITyping() = default;
    // Else keys are for everybody, though it is selected.
    virtual bool IsTyping() const = 0;
    virtual void OnText(const std::string& letters) = 0;
    virtual void OnKey(const std::string& key) = 0;
};
