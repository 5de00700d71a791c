#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/GUI/UIDialogPart.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class Image;
class Label;

class UIDialogButton : public UIDialogPart {
public:
    Ref<::Button> Button;
    Ref<Label> Text;
    Ref<SceneObject> ItemPanel;
    Ref<Image> ItemIcon;
    Ref<Label> ItemCount;

    void Fields(FieldVisitor& fields) override;
    // With `callOnClose` the action also runs when the dialog closes in any way but a button.
    void Init(const std::string& text, const std::function<void()>& onPressed, bool callOnClose,
              const SharedItem& item);
};
