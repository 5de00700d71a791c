#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionWindowOpened.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/WindowBase.h"

void TutorialConditionWindowOpened::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Target", Target);
}

void TutorialConditionWindowOpened::Begin() {
    if (Target && Target->IsOpened()) return Complete();
    GUIManager::OnWindowOpened().Add(this, &TutorialConditionWindowOpened::OnWindowOpened);
}

void TutorialConditionWindowOpened::OnWindowOpened(WindowBase* window) {
    if (!Target || window == Target) Complete();
}

void TutorialConditionWindowOpened::End() {
    GUIManager::OnWindowOpened().Remove(this, &TutorialConditionWindowOpened::OnWindowOpened);
}
