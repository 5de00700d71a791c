#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"

#include <memory>

#include "engine/base/Fields.h"
#include "engine/device/Preferences.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "game/Scripts/GUI/Windows/Progress/LanguageToggleButton.h"
#include "game/Scripts/GUI/Windows/Progress/UISystemInfo.h"
#include "game/Scripts/Sound/SoundManager.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/NativeTools.h"
#include "sdk/Scripts/Tools/StringUtils.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/ProfileSlots.h"

void UISettingsInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("soundButton", soundButton)("musicButton", musicButton);
    fields("forumButton", forumButton)("helpButton", helpButton)("policyButton", policyButton);
    fields("infoButton", infoButton)("languagePanel", languagePanel)("facebookButton", facebookButton);
}

void UISettingsInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    infoButton->onClick.Add(this, [] { UISystemInfo::Show(CurrentBundle::fullInfo()); });
    forumButton->onClick.Add(this, [] { NativeTools::OpenURL(BundleManager::forumLink()); });
    policyButton->onClick.Add(this, [] { NativeTools::OpenURL(BundleManager::PolicyUrl()); });
    helpButton->onClick.Add(this, [] { Help(); });
    facebookButton->onClick.Add(this, [this] {
        SocialManager::FacebookLogout();
        Close();
    });
    soundButton->GetComponent<Button>()->onClick.Add(this, [this] {
        SoundManager::ToggleSound(!SoundManager::sfx());
        soundButton->SetActive(SoundManager::sfx());
    });
    musicButton->GetComponent<Button>()->onClick.Add(this, [this] {
        SoundManager::ToggleMusic(!SoundManager::music());
        musicButton->SetActive(SoundManager::music());
    });
    for (LanguageToggleButton* button : LanguageButtons()) {
        button->OnPress.Add(this, &UISettingsInterface::SwitchLanguage);
    }
}

std::vector<LanguageToggleButton*> UISettingsInterface::LanguageButtons() const {
    return languagePanel->GetComponentsInChildren<LanguageToggleButton>(true);
}

void UISettingsInterface::Show() {
    GUIManager::OpenWindow<UISettingsInterface>();
}

void UISettingsInterface::OnOpen() {
    WindowBase::OnOpen();
    soundButton->SetActive(SoundManager::sfx());
    musicButton->SetActive(SoundManager::music());
    facebookButton->GetObject()->SetActive(SocialManager::facebookLoggedIn);
    SwitchLanguage(Language::CurrentLanguage());
}

void UISettingsInterface::SwitchLanguage(LanguageCode code) {
    if (code != Language::CurrentLanguage()) Language::SwitchLanguage(code);
    for (LanguageToggleButton* button : LanguageButtons()) button->SetActive(button->myLanguage == code);
}

void UISettingsInterface::Help() {
    auto report = std::make_shared<std::string>();
    UIDialog::Show(Language::Get("rate_report"),
                   {UIDialog::TextInput(Language::Get("report_write"),
                                        [report](const std::string& text) { *report = text; }),
                    UIDialog::ButtonDefault(Language::Get("continue"), [report] { MakeReport(*report); })});
}

void UISettingsInterface::MakeReport(const std::string& additionalInfo) {
    std::string user = Player::Current() ? Player::Current()->UserId() : "";
    std::string body = CurrentBundle::fullInfo() + "\r\n\r\n" + Preferences::GetText(ProfileSlots::Key(0));
    std::string subject = "Game data from " + user;
    if (!additionalInfo.empty()) {
        subject = "Issue report from " + user;
        body = additionalInfo + "\r\n\r\n\r\n" + body;
    }
    NativeTools::OpenURL("mailto:" + BundleManager::HelpEmail() + "?subject=" +
                         StringUtils::EscapeURL(subject) + "&body=" + StringUtils::EscapeURL(body));
}
