#include "sdk/Folders.h"

void RegisterTutorialClasses() {}

void InitTutorialStatics() {}
