#include "engine/interface/Pointer.h"

#include <algorithm>
#include <map>

#include "engine/device/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/GraphicRaycaster.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"

namespace {

// A finger that moves less than this is still tapping.
constexpr float dragThreshold = 10;

bool HasMoved(const PointerEvent& event) {
    return (event.position - event.pressPosition).Length() >= View::Scaled(dragThreshold);
}

struct Touch {
    PointerEvent event;
    bool isDown = false;
    bool isDragging = false;
    // Who hears of the release, the click and the drag.
    Ref<SceneObject> pressed;
    Ref<SceneObject> clicked;
    Ref<SceneObject> dragged;
};

struct State {
    Input* input = nullptr;
    std::map<int, Touch> touches;
    // The finger that did something last.
    int latest = 0;
    Ref<SceneObject> selected;
    std::vector<std::string> keys;
    float scroll = 0;
};

State state;

template <class Handler>
bool Handles(const SceneObject* object) {
    for (const Ref<Component>& component : object->Components()) {
        if (component->IsRunning() && dynamic_cast<Handler*>(component.Get())) return true;
    }
    return false;
}

// The nearest object from the widget upwards that handles the event.
template <class Handler>
SceneObject* HandlerOf(SceneObject* object) {
    while (object && !Handles<Handler>(object)) object = object->GetParent();
    return object;
}

// None while the selected one was only touched.
SceneObject* TypedInto() {
    if (!state.selected) return nullptr;
    for (const Ref<Component>& component : state.selected->Components()) {
        auto* field = dynamic_cast<ITyping*>(component.Get());
        if (field && component->IsRunning() && field->IsTyping()) return state.selected;
    }
    return nullptr;
}

void Hover(PointerEvent& event, SceneObject* widget) {
    if (event.hit == widget) return;
    SceneObject* left = HandlerOf<IPointerExit>(event.hit);
    SceneObject* entered = HandlerOf<IPointerEnter>(widget);
    bool leaves = left != HandlerOf<IPointerExit>(widget);
    bool enters = entered != HandlerOf<IPointerEnter>(event.hit);
    event.hit = widget;
    if (leaves) Hooks::Tell(left, "OnPointerExit", &IPointerExit::OnPointerExit, event);
    if (enters) Hooks::Tell(entered, "OnPointerEnter", &IPointerEnter::OnPointerEnter, event);
}

void Press(Touch& touch) {
    PointerEvent& event = touch.event;
    // What lies in a group that can't be used keeps the press from whatever is behind it, and answers
    // nothing.
    bool isUsable = WidgetGroup::IsUsable(event.hit);
    SceneObject* target = isUsable ? event.hit.Get() : nullptr;
    touch.isDown = true;
    touch.isDragging = false;
    event.pressPosition = event.position;
    event.pressed = event.hit;
    Pointer::Select(HandlerOf<IDeselect>(event.hit));
    touch.dragged = HandlerOf<IDrag>(target);
    touch.pressed = HandlerOf<IPointerUp>(target);
    touch.clicked = WidgetGroup::IsClickable(target) ? HandlerOf<IPointerClick>(target) : nullptr;
    Hooks::Tell(HandlerOf<IPointerDown>(target), "OnPointerDown", &IPointerDown::OnPointerDown, event);
}

void EndPress(Touch& touch) {
    Ref<SceneObject> pressed = std::exchange(touch.pressed, nullptr);
    Hooks::Tell(pressed, "OnPointerUp", &IPointerUp::OnPointerUp, touch.event);
}

void Move(Touch& touch) {
    PointerEvent& event = touch.event;
    if (!touch.isDown || !touch.dragged) return;
    if (!touch.isDragging) {
        if (!HasMoved(event)) return;
        touch.isDragging = true;
        // A button that turns out to be the handle of a drag isn't pressed any more.
        if (touch.pressed != touch.dragged) EndPress(touch);
        Hooks::Tell(touch.dragged, "OnBeginDrag", &IBeginDrag::OnBeginDrag, event);
    }
    Hooks::Tell(touch.dragged, "OnDrag", &IDrag::OnDrag, event);
}

void Release(Touch& touch) {
    PointerEvent& event = touch.event;
    if (!touch.isDown) return;
    touch.isDown = false;
    // A button that shrinks under the finger may have left it by now.
    bool isOnIt = !HasMoved(event) || touch.clicked == HandlerOf<IPointerClick>(event.hit);
    bool isClick = isOnIt && !touch.isDragging && WidgetGroup::IsUsable(touch.clicked);
    EndPress(touch);
    if (isClick) {
        Hooks::Tell(touch.clicked, "OnPointerClick", &IPointerClick::OnPointerClick, event);
    }
    if (touch.isDragging) {
        Hooks::Tell(touch.dragged, "OnEndDrag", &IEndDrag::OnEndDrag, event);
    }
    touch.isDragging = false;
    event.pressed = nullptr;
}

void Scroll(PointerEvent& event, float amount) {
    if (!event.hit) {
        state.scroll += amount;
        return;
    }
    event.scroll = amount;
    Hooks::Tell(HandlerOf<IScroll>(event.hit), "OnScroll", &IScroll::OnScroll, event);
}

void HandlePointer(const InputEvent& input) {
    state.latest = input.finger;
    Touch& touch = state.touches[input.finger];
    PointerEvent& event = touch.event;
    Vector2 position{input.position.x, View::Size().y - input.position.y};
    event.finger = input.finger;
    event.delta = position - event.position;
    event.position = position;
    Hover(event, Pointer::WidgetAt(position));
    if (input.kind == InputKind::PointerDown) Press(touch);
    if (input.kind == InputKind::PointerMove) Move(touch);
    if (input.kind == InputKind::PointerUp) Release(touch);
    if (input.kind == InputKind::Wheel) Scroll(event, input.amount);
}

}  // namespace

void Pointer::SetInput(Input* input) {
    state = {};
    state.input = input;
}

void Pointer::Step() {
    state.keys.clear();
    state.scroll = 0;
    if (!state.input) return;
    for (const InputEvent& input : state.input->Events()) {
        if (input.kind == InputKind::Text) {
            Hooks::Tell(TypedInto(), "OnText", &ITyping::OnText, input.text);
        } else if (input.kind == InputKind::KeyDown) {
            // Escape is for whatever the field stands in.
            if (SceneObject* field = input.text == "Escape" ? nullptr : TypedInto()) {
                Hooks::Tell(field, "OnKey", &ITyping::OnKey, input.text);
            } else {
                state.keys.push_back(input.text);
            }
        } else if (input.kind == InputKind::PointerDown || input.kind == InputKind::PointerMove ||
                   input.kind == InputKind::PointerUp || input.kind == InputKind::Wheel) {
            HandlePointer(input);
        }
    }
    // Widgets also come and go under a pointer that rests.
    auto first = state.touches.find(0);
    if (first != state.touches.end()) Hover(first->second.event, WidgetAt(first->second.event.position));
}

Vector2 Pointer::Position() {
    std::vector<Finger> fingers = Fingers();
    if (!fingers.empty()) return fingers.front().position;
    auto last = state.touches.find(state.latest);
    return last == state.touches.end() ? View::Size() / 2 : last->second.event.position;
}

std::vector<Pointer::Finger> Pointer::Fingers() {
    std::vector<Finger> fingers;
    if (!state.input) return fingers;
    for (const Input::Finger& finger : state.input->Fingers()) {
        fingers.push_back({finger.finger, {finger.position.x, View::Size().y - finger.position.y}});
    }
    return fingers;
}

int Pointer::FirstFinger() {
    std::vector<Finger> fingers = Fingers();
    return fingers.empty() ? -1 : fingers.front().finger;
}

float Pointer::Scroll() {
    return state.scroll;
}

std::vector<RaycastResult> Pointer::Raycast(const PointerEvent& event) {
    std::vector<RaycastResult> results;
    std::vector<Ref<Canvas>> canvases = Canvas::Roots();
    for (std::size_t i = canvases.size(); i-- > 0;) {
        auto raycaster = canvases[i]->GetComponent<GraphicRaycaster>();
        if (raycaster) {
            if (raycaster->IsRunning()) raycaster->Raycast(event, results);
            continue;
        }
        std::vector<SceneObject*> found;
        canvases[i]->FindWidgets(event.position, found);
        for (SceneObject* object : found) results.push_back({object, nullptr});
    }
    return results;
}

SceneObject* Pointer::WidgetAt(Vector2 position) {
    PointerEvent event;
    event.position = position;
    std::vector<RaycastResult> results = Raycast(event);
    return results.empty() ? nullptr : results.front().object.Get();
}

bool Pointer::IsOverInterface(int finger) {
    auto found = state.touches.find(finger);
    return found != state.touches.end() && WidgetAt(found->second.event.position);
}

void Pointer::Select(SceneObject* object) {
    if (state.selected == object) return;
    Ref<SceneObject> before = std::exchange(state.selected, Ref<SceneObject>(object));
    Hooks::Tell(before, "OnDeselect", &IDeselect::OnDeselect);
}

SceneObject* Pointer::Selected() {
    return state.selected;
}

bool Keys::WasPressed(std::string_view key) {
    return std::find(state.keys.begin(), state.keys.end(), key) != state.keys.end();
}
