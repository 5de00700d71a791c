#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialActionConditionsEnd.h"

#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"

void TutorialActionConditionsEnd::OnEnabled() {
    Tutorials::OnBegin.Add(this, &TutorialActionConditionsEnd::OnTutorialBegin);
}

void TutorialActionConditionsEnd::OnDisabled() {
    Tutorials::OnBegin.Remove(this, &TutorialActionConditionsEnd::OnTutorialBegin);
}

void TutorialActionConditionsEnd::OnTutorialBegin(Tutorial* tutorial, int) {
    if (Owner == tutorial) tutorial->SetIsWeak(true);
}

void TutorialActionConditionsEnd::Begin() {
    if (auto* tutorial = dynamic_cast<Tutorial*>(Owner.Get())) tutorial->SetIsWeak(false);
    Complete();
}
