#include "sdk/Scripts/BannerRouter/BannerRouterWindow.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/BannerRouter/BannerButton.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"
#include "sdk/Scripts/Plugins/InstalledGames.h"

void BannerRouterWindow::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("bannerButton", bannerButton)("infoText", infoText)("rewardInfo", rewardInfo);
}

void BannerRouterWindow::LoadBanner(const std::string& checksum) {
    myFile = checksum.empty() ? BannerRouter::GetRandomBanner(myFile ? myFile->check() : "")
                              : BannerRouter::FindBanner(checksum);
}

void BannerRouterWindow::UpdateBanners(bool) {
    LoadBanner(myFile ? myFile->check() : "");
    if (myFile && IsOpened()) bannerButton->init(myFile);
}

void BannerRouterWindow::OnOpen() {
    WindowBase::OnOpen();
    if (myFile) {
        bannerButton->init(myFile);
        BannerRouter::SetEvent(RouterEvent::SHOWB, myFile->check());
    }
    if (infoText && BannerRouter::instance)
        infoText->text = std::to_string(BannerRouter::instance->InstallRewardRubies);
    if (rewardInfo) rewardInfo->SetActive(InstalledGames::Get());
    BannerRouter::Updated.Add(this, &BannerRouterWindow::UpdateBanners);
}

void BannerRouterWindow::OnClose() {
    WindowBase::OnClose();
    BannerRouter::Updated.Remove(this, &BannerRouterWindow::UpdateBanners);
}
