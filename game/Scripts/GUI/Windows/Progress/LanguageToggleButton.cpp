#include "game/Scripts/GUI/Windows/Progress/LanguageToggleButton.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

void LanguageToggleButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("activeText", activeText)("passiveText", passiveText)("decor", decor)("myLanguage", myLanguage);
}

void LanguageToggleButton::OnWake() {
    activeText->text = passiveText->text = NameOf(myLanguage);
    GetComponent<Button>()->onClick.Add(this, [this] { OnPress(myLanguage); });
}

void LanguageToggleButton::SetActive(bool active) {
    decor->SetActive(active);
    activeText->GetObject()->SetActive(active);
    passiveText->GetObject()->SetActive(!active);
}
