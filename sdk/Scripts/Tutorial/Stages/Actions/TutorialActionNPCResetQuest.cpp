#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionNPCResetQuest.h"

#include "engine/base/Log.h"

void TutorialActionNPCResetQuest::Begin() {
    Pending("EntityCitizen::GiveQuest");
    Complete();
}
