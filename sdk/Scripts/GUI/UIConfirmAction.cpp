#include "sdk/Scripts/GUI/UIConfirmAction.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Localization/Language.h"

void UIConfirmAction::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("CancelButton", CancelButton)("ConfirmButton", ConfirmButton)("Question", Question);
}

void UIConfirmAction::Init(Action onConfirm, Action onCancel, const std::string& question) {
    Question->text = Language::Get(question);
    Answer(ConfirmButton, std::move(onConfirm));
    Answer(CancelButton, std::move(onCancel));
}

void UIConfirmAction::Answer(Button* button, Action action) {
    button->onClick.Clear();
    button->onClick.Add(this, [this, action = std::move(action)] {
        // A second tap while it closes does nothing.
        if (!IsOpened()) return;
        Close();
        if (action) action();
    });
}

void UIConfirmAction::OnOpen() {
    WindowBase::OnOpen();
    Question->GetObject()->SetActive(true);
}

void UIConfirmAction::OnClose() {
    Question->GetObject()->SetActive(false);
    WindowBase::OnClose();
}
