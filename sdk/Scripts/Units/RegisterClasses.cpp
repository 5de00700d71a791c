#include "sdk/Folders.h"

void RegisterUnitClasses() {}

void InitUnitStatics() {}
