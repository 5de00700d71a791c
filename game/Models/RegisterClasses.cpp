#include "game/Folders.h"

void RegisterModelClasses() {}

void InitModelStatics() {}
