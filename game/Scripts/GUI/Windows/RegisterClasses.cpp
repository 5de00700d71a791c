#include "game/Folders.h"

void RegisterWindowClasses() {}

void InitWindowStatics() {}
