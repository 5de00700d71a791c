#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class InputField;

// Asks for the town's name.
class BillboardInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> okButton;
    Ref<InputField> inputField;

    static void Show();
    void Fields(FieldVisitor& fields) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void RenameCity();
};
