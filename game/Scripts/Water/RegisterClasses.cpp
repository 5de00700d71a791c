#include "game/Folders.h"

void RegisterWaterClasses() {}

void InitWaterStatics() {}
