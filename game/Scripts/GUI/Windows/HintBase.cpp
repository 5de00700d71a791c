#include "game/Scripts/GUI/Windows/HintBase.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIList.h"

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

void HintBase::SetPosition() {
    isPressed = !Pointer::Fingers().empty();
    GetObject()->SetSiblingIndex(GetObject()->GetParent()->ChildCount());
    RectangleNode* screen = RectangleNode::Of(GetObject()->GetParent());
    Vector2 point = screen->Frame().FromScreen(Pointer::Position()) - screen->GetRect().Center();
    hintTransform->pivot = {point.x < leftEdge ? -0.25f : 1.25f, point.y > -30 ? 0.8f : 0};
    // Its height follows from its texts. It never leaves the screen at the top.
    Layout::Rebuild(hintTransform->GetObject());
    float above = (1 - hintTransform->pivot.y) * hintTransform->Size().y;
    point.y = std::min(point.y, screen->GetRect().height / 2 - above);
    hintTransform->SetOwnPosition(point);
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
