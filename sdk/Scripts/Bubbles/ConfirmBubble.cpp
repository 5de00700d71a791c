#include "sdk/Scripts/Bubbles/ConfirmBubble.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Bubbles/BubbleButton.h"

void ConfirmBubble::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("confirmButton", confirmButton)("cancelButton", cancelButton);
    fields.Method("Confirm", this, &ConfirmBubble::Confirm).Method("Cancel", this, &ConfirmBubble::Cancel);
}

void ConfirmBubble::Set(std::function<void()> confirm, std::function<void()> cancel) {
    onConfirm = std::move(confirm);
    onCancel = std::move(cancel);
}

void ConfirmBubble::Run(std::function<void()> action) {
    if (action) action();
}
