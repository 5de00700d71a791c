#include "game/Scripts/GUI/Windows/Production/UISpeedUp.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"

void UISpeedUp::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("speedUpButton", speedUpButton);
}

void UISpeedUp::OnWake() {
    WindowBase::OnWake();
    speedUpButton->onClick.Add(this, &UISpeedUp::SpeedUp);
}
