#include "engine/interface/Pointer.h"

#include <map>

#include "engine/device/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"

namespace {

// A finger that moves less than this is still tapping.
constexpr float dragThreshold = 10;

struct Finger {
    PointerEvent event;
    Ref<SceneObject> hovered;
    bool isDown = false;
    bool isDragging = false;
    Ref<SceneObject> dragged;
};

struct State {
    Input* input = nullptr;
    std::map<int, Finger> fingers;
    Ref<SceneObject> selected;
};

State state;

// The nearest object from the widget upwards whose components handle the event.
template <class Handler>
SceneObject* HandlerOf(SceneObject* object) {
    for (; object; object = object->GetParent()) {
        for (Handler* handler : object->GetComponents<Handler>()) {
            auto* component = dynamic_cast<Component*>(handler);
            if (component && component->IsRunning()) return object;
        }
    }
    return nullptr;
}

template <class Handler, class Call>
void Tell(SceneObject* object, const char* name, Call call) {
    if (!object) return;
    std::vector<Ref<Component>> receivers = object->Components();
    for (const Ref<Component>& component : receivers) {
        auto* handler = dynamic_cast<Handler*>(component.Get());
        if (handler && component->IsRunning()) Hooks::Guard(name, component.Get(), [&] { call(*handler); });
    }
}

void Hover(Finger& finger, SceneObject* widget) {
    if (finger.hovered == widget) return;
    PointerEvent& event = finger.event;
    SceneObject* left = HandlerOf<IPointerExit>(finger.hovered);
    SceneObject* entered = HandlerOf<IPointerEnter>(widget);
    finger.hovered = widget;
    if (left != HandlerOf<IPointerExit>(widget)) {
        Tell<IPointerExit>(left, "OnPointerExit",
                           [&](IPointerExit& handler) { handler.OnPointerExit(event); });
    }
    Tell<IPointerEnter>(entered, "OnPointerEnter",
                        [&](IPointerEnter& handler) { handler.OnPointerEnter(event); });
}

void Press(Finger& finger) {
    PointerEvent& event = finger.event;
    finger.isDown = true;
    finger.isDragging = false;
    event.pressPosition = event.position;
    event.pressed = event.hit;
    Pointer::Select(HandlerOf<IDeselect>(event.hit));
    Tell<IPointerDown>(HandlerOf<IPointerDown>(event.hit), "OnPointerDown",
                       [&](IPointerDown& handler) { handler.OnPointerDown(event); });
}

void Move(Finger& finger) {
    PointerEvent& event = finger.event;
    if (!finger.isDown) return;
    if (!finger.isDragging) {
        if ((event.position - event.pressPosition).Length() < dragThreshold) return;
        finger.isDragging = true;
        finger.dragged = HandlerOf<IDrag>(event.pressed);
        Tell<IBeginDrag>(finger.dragged, "OnBeginDrag",
                         [&](IBeginDrag& handler) { handler.OnBeginDrag(event); });
    }
    Tell<IDrag>(finger.dragged, "OnDrag", [&](IDrag& handler) { handler.OnDrag(event); });
}

void Release(Finger& finger) {
    PointerEvent& event = finger.event;
    if (!finger.isDown) return;
    finger.isDown = false;
    SceneObject* clicked = HandlerOf<IPointerClick>(event.pressed);
    bool isClick =
        !(finger.isDragging && finger.dragged) && clicked && clicked == HandlerOf<IPointerClick>(event.hit);
    Ref<SceneObject> receiver = clicked;
    Tell<IPointerUp>(HandlerOf<IPointerUp>(event.pressed), "OnPointerUp",
                     [&](IPointerUp& handler) { handler.OnPointerUp(event); });
    if (isClick) {
        Tell<IPointerClick>(receiver, "OnPointerClick",
                            [&](IPointerClick& handler) { handler.OnPointerClick(event); });
    }
    if (finger.isDragging) {
        Tell<IEndDrag>(finger.dragged, "OnEndDrag", [&](IEndDrag& handler) { handler.OnEndDrag(event); });
    }
    finger.isDragging = false;
    event.pressed = nullptr;
}

}  // namespace

void Pointer::SetInput(Input* input) {
    state.input = input;
    state.fingers.clear();
    state.selected = nullptr;
}

void Pointer::Step() {
    if (!state.input) return;
    for (const InputEvent& input : state.input->Events()) {
        if (input.kind == InputKind::Text) {
            Tell<ITyping>(state.selected, "OnText", [&](ITyping& handler) { handler.OnText(input.text); });
            continue;
        }
        if (input.kind == InputKind::KeyDown) {
            Tell<ITyping>(state.selected, "OnKey", [&](ITyping& handler) { handler.OnKey(input.text); });
            continue;
        }
        bool isPointer = input.kind == InputKind::PointerDown || input.kind == InputKind::PointerMove ||
                         input.kind == InputKind::PointerUp || input.kind == InputKind::Wheel;
        if (!isPointer) continue;
        Finger& finger = state.fingers[input.finger];
        PointerEvent& event = finger.event;
        Vector2 position{input.position.x, View::Size().y - input.position.y};
        event.finger = input.finger;
        event.delta = position - event.position;
        event.position = position;
        event.hit = WidgetAt(position);
        Hover(finger, event.hit);
        switch (input.kind) {
            case InputKind::PointerDown:
                Press(finger);
                break;
            case InputKind::PointerMove:
                Move(finger);
                break;
            case InputKind::PointerUp:
                Release(finger);
                break;
            default:
                event.scroll = input.amount;
                Tell<IScroll>(HandlerOf<IScroll>(event.hit), "OnScroll",
                              [&](IScroll& handler) { handler.OnScroll(event); });
                break;
        }
    }
}

Vector2 Pointer::Position() {
    auto first = state.fingers.find(0);
    return first == state.fingers.end() ? View::Size() / 2 : first->second.event.position;
}

bool Pointer::IsOverInterface(int finger) {
    auto found = state.fingers.find(finger);
    if (found == state.fingers.end()) return false;
    return found->second.isDown ? found->second.event.pressed.Get() != nullptr
                                : found->second.hovered.Get() != nullptr;
}

SceneObject* Pointer::WidgetAt(Vector2 position) {
    return Canvas::WidgetAt(position);
}

void Pointer::Select(SceneObject* object) {
    if (state.selected == object) return;
    Ref<SceneObject> before = std::exchange(state.selected, Ref<SceneObject>(object));
    Tell<IDeselect>(before, "OnDeselect", [](IDeselect& handler) { handler.OnDeselect(); });
}

SceneObject* Pointer::Selected() {
    return state.selected;
}

bool Keys::WasPressed(std::string_view key) {
    if (!state.input) return false;
    for (const InputEvent& event : state.input->Events()) {
        if (event.kind == InputKind::KeyDown && event.text == key) return true;
    }
    return false;
}
