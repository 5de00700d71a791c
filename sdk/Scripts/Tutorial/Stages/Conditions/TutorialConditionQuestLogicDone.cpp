#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestLogicDone.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

void TutorialConditionQuestLogicDone::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Target", Target);
}

void TutorialConditionQuestLogicDone::Begin() {
    Target->OnProgressUpdate.Add(this, &TutorialConditionQuestLogicDone::Check);
    Check();
}

void TutorialConditionQuestLogicDone::End() {
    Target->OnProgressUpdate.Remove(this, &TutorialConditionQuestLogicDone::Check);
}

void TutorialConditionQuestLogicDone::Check() {
    auto objective = Target->GetObjectivesInfo();
    if (!objective || objective->IsComplete()) Complete();
}
