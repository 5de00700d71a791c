#include "sdk/Folders.h"

void RegisterQuestClasses() {}

void InitQuestStatics() {}
