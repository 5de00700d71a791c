#include "sdk/Examples/BannerRouter/QuitWindow.h"

#include "engine/base/Fields.h"
#include "engine/device/DeviceInfo.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/NativeTools.h"
#include "sdk/Scripts/User/Player.h"

void QuitWindow::Fields(FieldVisitor& fields) {
    BannerRouterWindow::Fields(fields);
    fields("closeButton", closeButton)("MoreAppsButton", MoreAppsButton);
    fields("QuitTitle", QuitTitle)("QuitButton", QuitButton);
}

void QuitWindow::Show(bool showQuitButton, const std::string& checksum) {
    Player* player = Player::Current();
    if (showQuitButton && player && player->Loaded() && player == Player::Active()) player->Save();
    auto* window = GUIManager::GetWindow<QuitWindow>();
    if (window) {
        window->QuitButton->GetObject()->SetActive(showQuitButton);
        window->QuitTitle->SetActive(showQuitButton);
        window->LoadBanner(checksum);
        // A lesson may forbid the window, but nobody is kept from leaving.
        if (window->myFile && window->Open()) return;
    }
    // Who leaves a desktop's game closes its window.
    if (showQuitButton && DeviceInfo::Get().type != "Desktop") NativeTools::QuitApplication();
}

void QuitWindow::OnWake() {
    BannerRouterWindow::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    QuitButton->onClick.Add(this, [] { NativeTools::QuitApplication(); });
    MoreAppsButton->onClick.Add(this, &QuitWindow::MoreAppsButtonClick);
}

void QuitWindow::OnOpen() {
    BannerRouterWindow::OnOpen();
    WindowBackground::Show(false, this);
    // Also while a lesson holds the rest of the interface.
    GameCamera::Allow(this, MapRestrictions::None, {}, {GetObject()});
}

void QuitWindow::OnClose() {
    GameCamera::Disallow(this);
    BannerRouterWindow::OnClose();
}
