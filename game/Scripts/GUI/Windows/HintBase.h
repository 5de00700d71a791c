#pragma once

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class GUIList;
class Image;
class Label;
class RectangleNode;

// A small panel beside what was pressed. The next press anywhere closes it.
class HintBase : public WindowBase, public IPointerClick {
public:
    Ref<Label> titleText;
    Ref<RectangleNode> hintTransform;
    Ref<Image> hintBG;
    Ref<GUIList> componentsItems;

    void Fields(FieldVisitor& fields) override;
    void Update() override;
    void OnPointerClick(PointerEvent&) override { Close(); }

protected:
    // Further left than this, in units from the middle of the screen, it stands to the right of the pointer.
    explicit HintBase(float leftEdge) : leftEdge(leftEdge) {}
    void SetPosition();
    void OnClose() override;
    // The window that was open before; the hint goes with it.
    void SetOwner(WindowBase* window);

private:
    void OnOwnerClosed() { Close(); }

    float leftEdge;
    Ref<WindowBase> owner;
    // The press that opened the hint still goes on.
    bool isPressed = false;
};
