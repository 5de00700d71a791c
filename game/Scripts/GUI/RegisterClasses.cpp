#include "game/Folders.h"

void RegisterWidgetClasses() {}

void InitWidgetStatics() {}
