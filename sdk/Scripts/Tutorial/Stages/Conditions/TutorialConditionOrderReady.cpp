#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionOrderReady.h"

#include "engine/base/Fields.h"

void TutorialConditionOrderReady::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("RequiredAvailable", RequiredAvailable);
}

void TutorialConditionOrderReady::Begin() {
    target = nullptr;
    for (const Ref<EntityBase>& entity : LivingTargets()) {
        if (!target) target = dynamic_cast<EntityBoard*>(entity.Get());
    }
    Check();
    if (IsComplete()) return;
    target->OnAvailable.Add(this, &TutorialConditionOrderReady::Check);
    target->OnQuestComplete.Add(this, &TutorialConditionOrderReady::OnQuestComplete);
}

void TutorialConditionOrderReady::End() {
    if (!target) return;
    target->OnAvailable.Remove(this, &TutorialConditionOrderReady::Check);
    target->OnQuestComplete.Remove(this, &TutorialConditionOrderReady::OnQuestComplete);
}

void TutorialConditionOrderReady::Check() {
    if (!target) return Complete();
    if (!target->Rewards.empty() && (!RequiredAvailable || target->IsAvailable())) Complete();
}
