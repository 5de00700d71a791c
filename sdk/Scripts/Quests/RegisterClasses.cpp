#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Folders.h"

void RegisterQuestClasses() {}

void InitQuestStatics() {
    TaskData::InitStatics();
}
