#include "sdk/Examples/BannerRouter/QuitButton.h"
#include "sdk/Examples/BannerRouter/QuitWindow.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/BannerRouter/BannerButton.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"

void RegisterBannerRouterClasses() {
    Classes::Add<BannerRouter, Component>("BannerRouter");
    Classes::Add<BannerButton, Component>("BannerButton");
    Classes::Add<BannerRouterWindow, WindowBase>("BannerRouterWindow");
    Classes::Add<QuitWindow, BannerRouterWindow>("QuitWindow");
    Classes::Add<QuitButton, Button>("QuitButton");
}

void InitBannerRouterStatics() {}
