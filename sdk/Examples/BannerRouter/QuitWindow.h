#pragma once

#include "sdk/Scripts/BannerRouter/BannerRouterWindow.h"

class Button;

// A banner for those who are about to leave, or in between.
class QuitWindow : public BannerRouterWindow {
public:
    Ref<Button> closeButton;
    Ref<Button> MoreAppsButton;
    Ref<SceneObject> QuitTitle;
    Ref<Button> QuitButton;

    // With the quit button the player is leaving: the town is saved, and without a banner a phone's game goes
    // at once. Without it nothing comes when there is no banner.
    static void Show(bool showQuitButton, const std::string& checksum = {});

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void MoreAppsButtonClick() { Close(); }

protected:
    void OnOpen() override;
    void OnClose() override;
};
