#include "game/Folders.h"

void RegisterMineClasses() {}

void InitMineStatics() {}
