#include "sdk/Folders.h"

void RegisterZonesClasses() {}

void InitZonesStatics() {}
