#pragma once

#include <string>

#include "sdk/Scripts/GUI/WindowBase.h"

class BannerButton;
class Label;
class LoadedFile;

// A window with a banner in it.
class BannerRouterWindow : public WindowBase {
public:
    Ref<BannerButton> bannerButton;
    // How much is paid for a new game.
    Ref<Label> infoText;
    // The whole promise of it; hidden where nobody can tell which games are installed.
    Ref<SceneObject> rewardInfo;
    // None when there is no banner.
    Ref<LoadedFile> myFile;

    void Fields(FieldVisitor& fields) override;
    // Without a checksum another banner than the last one.
    void LoadBanner(const std::string& checksum);
    void UpdateBanners(bool hasNew);

protected:
    void OnOpen() override;
    void OnClose() override;
};
