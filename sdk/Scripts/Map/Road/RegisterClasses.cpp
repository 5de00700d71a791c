#include "sdk/Folders.h"

void RegisterRoadClasses() {}

void InitRoadStatics() {}
