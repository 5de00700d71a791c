#pragma once

#include <string>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Localization/LanguageCode.h"

class Button;
class LanguageToggleButton;
class SpriteToggle;

// Sounds, music and language, and the ways to those who make the game.
class UISettingsInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    // Each stands on its button.
    Ref<SpriteToggle> soundButton;
    Ref<SpriteToggle> musicButton;
    Ref<Button> forumButton;
    Ref<Button> helpButton;
    Ref<Button> policyButton;
    Ref<Button> infoButton;
    // Logs out of the social network.
    Ref<Button> facebookButton;
    Ref<SceneObject> languagePanel;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    static void Show();
    // Asks what is wrong, and writes the report.
    static void Help();
    // A letter to the makers, with the build, the device and the saved town. The player sends it.
    static void MakeReport(const std::string& additionalInfo);
    void SwitchLanguage(LanguageCode code);

protected:
    void OnOpen() override;

private:
    std::vector<LanguageToggleButton*> LanguageButtons() const;
};
