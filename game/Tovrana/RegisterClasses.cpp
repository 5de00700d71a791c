#include "game/Folders.h"

void RegisterTownClasses() {}

void InitTownStatics() {}
