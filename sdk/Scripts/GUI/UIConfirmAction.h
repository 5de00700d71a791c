#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Label;

// Asks yes or no before something is taken away.
class UIConfirmAction : public WindowBase {
public:
    using Action = std::function<void()>;

    Ref<Button> CancelButton;
    Ref<Button> ConfirmButton;
    Ref<Label> Question;

    void Fields(FieldVisitor& fields) override;
    // The question is the key of its text. The window closes before an action runs; either may be none.
    void Init(Action onConfirm, Action onCancel, const std::string& question);

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Answer(Button* button, Action action);
};
