#include "sdk/Folders.h"

void RegisterClickerClasses() {}

void InitClickerStatics() {}
