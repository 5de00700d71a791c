#include "sdk/Folders.h"

void RegisterBubbleClasses() {}

void InitBubbleStatics() {}
