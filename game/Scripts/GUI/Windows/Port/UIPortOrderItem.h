#pragma once

#include <functional>

#include "sdk/Scripts/GUI/GUIItem.h"

class Button;
class Image;
class Label;
class Sprite;
class TweenAlpha;
class TweenScale;

// One order of the port, with a check mark once it is complete. When it is done, its crate stays open and
// empty.
class UIPortOrderItem : public GUIItem {
public:
    using Action = std::function<void(int index, UIPortOrderItem*)>;

    Ref<Button> button;
    Ref<Label> label;
    Ref<Image> icon;
    Ref<Image> box;
    Ref<Image> top;
    Ref<Image> list;
    // Fades the lid.
    Ref<TweenAlpha> topAlphaTweener;
    Ref<TweenScale> checkMarkScaleTweener;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Set(bool active, bool opened, bool highlighted, const Sprite* picture, int amount, Action clicked);
    void Complete();
    void Done();
    void Highlight() {}

private:
    void SetDetailsShown(bool value);

    Action onClick;
    bool done = false;
};
