#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAbandon.h"

#include "engine/base/Log.h"

void TutorialActionAbandon::Begin() {
    Pending("QuestActionsOrder::Stop");
    Complete();
}
