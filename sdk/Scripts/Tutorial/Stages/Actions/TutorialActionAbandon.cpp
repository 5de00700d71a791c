#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAbandon.h"

#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"

void TutorialActionAbandon::Begin() {
    if (auto* quest = dynamic_cast<QuestActions*>(Root())) quest->Abandon();
    Complete();
}
