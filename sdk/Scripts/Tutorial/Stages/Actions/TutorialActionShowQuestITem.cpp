#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowQuestITem.h"

#include "engine/base/Log.h"

void TutorialActionShowQuestITem::Begin() {
    Pending("UIActiveQuest::instance");
    Complete();
}
