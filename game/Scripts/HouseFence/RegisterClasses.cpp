#include "game/Folders.h"

void RegisterFenceClasses() {}

void InitFenceStatics() {}
