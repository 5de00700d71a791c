#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestLogicDone.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

void TutorialConditionQuestLogicDone::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Target", Target);
}

void TutorialConditionQuestLogicDone::Begin() {
    Pending("QuestLogic::GetObjectivesInfo");
    Complete();
}
