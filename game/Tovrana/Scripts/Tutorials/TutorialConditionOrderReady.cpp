#include "game/Tovrana/Scripts/Tutorials/TutorialConditionOrderReady.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"

void TutorialConditionOrderReady::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("RequiredAvailable", RequiredAvailable);
}

void TutorialConditionOrderReady::Begin() {
    target = LivingTarget<EntityBoard>();
    if (target) {
        target->OnAvailable.Add(this, &TutorialConditionOrderReady::Check);
        target->OnQuestComplete.Add(this, &TutorialConditionOrderReady::OnOrder);
    }
    Check();
}

void TutorialConditionOrderReady::Check() {
    if (!target || (!target->Rewards.empty() && (!RequiredAvailable || target->IsAvailable()))) Complete();
}

void TutorialConditionOrderReady::End() {
    if (!target) return;
    target->OnAvailable.Remove(this, &TutorialConditionOrderReady::Check);
    target->OnQuestComplete.Remove(this, &TutorialConditionOrderReady::OnOrder);
}
