#pragma once

#include <functional>

#include "sdk/Scripts/Bubbles/Bubble.h"

class BubbleButton;

// Asks yes or no. The controls of its template call Confirm and Cancel.
class ConfirmBubble : public Bubble {
public:
    Ref<BubbleButton> confirmButton;
    Ref<BubbleButton> cancelButton;
    std::function<void()> onConfirm;
    std::function<void()> onCancel;

    void Fields(FieldVisitor& fields) override;
    // Either may be none.
    void Set(std::function<void()> confirm, std::function<void()> cancel);
    void Confirm() { Run(onConfirm); }
    void Cancel() { Run(onCancel); }

private:
    // By value, for the action may set another one.
    static void Run(std::function<void()> action);
};
