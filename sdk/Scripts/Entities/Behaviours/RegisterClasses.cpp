#include "sdk/Folders.h"

void RegisterBehaviourClasses() {}

void InitBehaviourStatics() {}
