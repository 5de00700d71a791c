#include "game/InitStatics.h"

void InitGameStatics() {}
