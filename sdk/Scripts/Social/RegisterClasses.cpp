#include "sdk/Folders.h"

void RegisterSocialClasses() {}

void InitSocialStatics() {}
