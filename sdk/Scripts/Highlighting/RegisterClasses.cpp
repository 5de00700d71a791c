#include "sdk/Folders.h"

void RegisterHighlightingClasses() {}

void InitHighlightingStatics() {}
