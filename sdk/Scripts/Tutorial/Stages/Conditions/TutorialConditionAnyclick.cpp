#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionAnyclick.h"

#include "sdk/Scripts/Game/GameCamera.h"

void TutorialConditionAnyclick::Begin() {
    GameCamera::OnClick.Add(this, &TutorialConditionAnyclick::OnClick);
    GameCamera::OnScrollBegin.Add(this, &TutorialConditionAnyclick::Complete);
}

void TutorialConditionAnyclick::End() {
    GameCamera::OnClick.Remove(this, &TutorialConditionAnyclick::OnClick);
    GameCamera::OnScrollBegin.Remove(this, &TutorialConditionAnyclick::Complete);
}
