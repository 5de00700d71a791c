#include "game/Scripts/GUI/Windows/Progress/UISystemInfo.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void UISystemInfo::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("infoText", infoText);
}

void UISystemInfo::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
}

void UISystemInfo::Show(const std::string& info) {
    if (auto* window = GUIManager::OpenWindow<UISystemInfo>()) window->infoText->text = info;
}
