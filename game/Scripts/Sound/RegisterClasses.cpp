#include "game/Folders.h"

void RegisterSoundClasses() {}

void InitSoundStatics() {}
