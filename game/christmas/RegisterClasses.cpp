#include "game/Folders.h"

void RegisterChristmasClasses() {}

void InitChristmasStatics() {}
