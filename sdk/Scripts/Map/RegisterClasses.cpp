#include "sdk/Folders.h"

void RegisterMapClasses() {}

void InitMapStatics() {}
