#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMermaidResetQuest.h"

#include "engine/base/Log.h"

void TutorialActionMermaidResetQuest::Begin() {
    Pending("EntityCutsceneMermaid::GiveQuest");
    Complete();
}
