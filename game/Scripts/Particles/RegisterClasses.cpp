#include "game/Folders.h"

void RegisterParticleClasses() {}

void InitParticleStatics() {}
