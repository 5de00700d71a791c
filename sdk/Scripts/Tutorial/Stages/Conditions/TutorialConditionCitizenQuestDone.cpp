#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCitizenQuestDone.h"

#include "engine/base/Log.h"

void TutorialConditionCitizenQuestDone::Begin() {
    if (Owner->Targets().empty()) Log::Error("No targets selected. Can't select a quest");
    Pending("EntityNPC::OnSold");
    Complete();
}
