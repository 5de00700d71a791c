#include "game/Folders.h"

void RegisterEffectClasses() {}

void InitEffectStatics() {}
