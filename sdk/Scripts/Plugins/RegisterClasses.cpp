#include "sdk/Folders.h"

void RegisterPluginClasses() {}

void InitPluginStatics() {}
