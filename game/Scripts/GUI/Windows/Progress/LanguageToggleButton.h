#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Localization/LanguageCode.h"

class Label;
class SceneObject;

// One of the languages to choose from.
class LanguageToggleButton : public Component {
public:
    Ref<Label> activeText;
    Ref<Label> passiveText;
    // Seen around the chosen one.
    Ref<SceneObject> decor;
    LanguageCode myLanguage = LanguageCode::N;
    Event<LanguageCode> OnPress;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void SetActive(bool active);
};
