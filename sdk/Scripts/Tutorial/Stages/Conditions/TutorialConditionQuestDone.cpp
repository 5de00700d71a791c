#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestDone.h"

#include "engine/base/Log.h"

void TutorialConditionQuestDone::Begin() {
    if (Owner->Targets().empty()) Log::Error("No targets selected. Can't select a quest");
    Pending("EntityNPC::IsWaitingForQuest");
    Complete();
}
