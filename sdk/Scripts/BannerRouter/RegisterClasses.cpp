#include "sdk/Examples/BannerRouter/QuitButton.h"
#include "sdk/Examples/BannerRouter/QuitWindow.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/BannerRouter/BannerButton.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"

void RegisterBannerRouterClasses() {
    Classes::Add<BannerRouter, Component>();
    Classes::Add<BannerButton, Component>();
    Classes::Add<BannerRouterWindow, WindowBase>();
    Classes::Add<QuitWindow, BannerRouterWindow>();
    Classes::Add<QuitButton, Button>();
}
