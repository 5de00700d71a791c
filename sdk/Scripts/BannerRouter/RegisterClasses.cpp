#include "sdk/Folders.h"

void RegisterBannerRouterClasses() {}

void InitBannerRouterStatics() {}
