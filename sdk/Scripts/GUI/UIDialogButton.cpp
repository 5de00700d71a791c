#include "sdk/Scripts/GUI/UIDialogButton.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/UIDialog.h"

void UIDialogButton::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Button", Button)("Text", Text)("ItemPanel", ItemPanel);
    fields("ItemIcon", ItemIcon)("ItemCount", ItemCount);
}

void UIDialogButton::Init(const std::string& text, const std::function<void()>& onPressed, bool callOnClose,
                          const SharedItem& item) {
    if (callOnClose && onPressed) {
        Owner->onClose = [before = Owner->onClose, onPressed] {
            if (before) before();
            onPressed();
        };
    }
    Button->onClick.Clear();
    Button->onClick.Add(this, Owner->ExecuteAndClose(onPressed));
    if (Text) Text->text = text;
    if (ItemPanel) ItemPanel->SetActive(item != nullptr);
    if (!item || !ItemPanel) return;
    ItemIcon->sprite = item->Data() ? item->Data()->icon : nullptr;
    ItemCount->text = std::to_string(item->Count);
}
