#include "game/Scripts/GUI/Windows/HintBase.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/GraphicRaycaster.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIList.h"

namespace {

// Beside a pointer that is on no cell.
constexpr float fingerRoom = 72;

}  // namespace

void HintBase::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("titleText", titleText)("hintTransform", hintTransform)("hintBG", hintBG);
    fields("componentsItems", componentsItems);
}

void HintBase::Update() {
    std::vector<Pointer::Finger> fingers = Pointer::Fingers();
    bool wasPressed = std::exchange(isPressed, !fingers.empty());
    if (fingers.empty() || wasPressed || !IsOpened()) return;
    SceneObject* pressed = Pointer::WidgetAt(fingers.front().position);
    if (!pressed || !pressed->IsChildOf(GetObject())) Close();
}

void HintBase::SetPosition(const RectangleNode* cells) {
    isPressed = !Pointer::Fingers().empty();
    GetObject()->SetSiblingIndex(GetObject()->GetParent()->ChildCount());
    RectangleNode* screen = RectangleNode::Of(GetObject()->GetParent());
    auto onScreen = [screen](Vector2 pixel) {
        return screen->Frame().FromScreen(pixel) - screen->GetRect().Center();
    };
    Vector2 point = onScreen(Pointer::Position());
    Vector2 half = screen->GetRect().Size() / 2;
    if (cells) {
        hintTransform->pivot = {0.5f, 0};
        point.y = onScreen(cells->ScreenRect().Max()).y;
    } else {
        float left = point.x - fingerRoom, right = point.x + fingerRoom;
        if (const RectangleNode* cell = PressedCell()) {
            left = onScreen(cell->ScreenRect().Min()).x;
            right = onScreen(cell->ScreenRect().Max()).x;
        }
        bool isRoomLeft = left - hintTransform->Size().x >= -half.x;
        hintTransform->pivot = {isRoomLeft ? 1.0f : 0.0f, point.y > -30 ? 0.8f : 0};
        point.x = isRoomLeft ? left : right;
    }
    // Its height follows from its texts. It never leaves the screen at the top.
    Layout::Rebuild(hintTransform->GetObject());
    float above = (1 - hintTransform->pivot.y) * hintTransform->Size().y;
    point.y = std::min(point.y, half.y - above);
    hintTransform->SetOwnPosition(point);
}

const RectangleNode* HintBase::PressedCell() const {
    PointerEvent event;
    event.position = Pointer::Position();
    for (const RaycastResult& hit : Pointer::Raycast(event)) {
        // It may still lie where it was shown last.
        if (hit.object->IsChildOf(GetObject())) continue;
        auto cell = hit.object->GetComponentInParent<GUIItem>();
        return cell ? RectangleNode::Of(cell->GetObject()) : nullptr;
    }
    return nullptr;
}

void HintBase::SetOwner(WindowBase* window) {
    if (owner) owner->OnThisClosed.Remove(this, &HintBase::OnOwnerClosed);
    owner = window;
    if (owner) owner->OnThisClosed.Add(this, &HintBase::OnOwnerClosed);
}

void HintBase::OnClose() {
    SetOwner(nullptr);
    if (componentsItems) componentsItems->Clear();
}
