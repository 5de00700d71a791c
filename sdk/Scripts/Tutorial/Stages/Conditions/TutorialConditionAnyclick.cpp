#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionAnyclick.h"

#include "engine/base/Log.h"

void TutorialConditionAnyclick::Begin() {
    Pending("GameCamera::OnClick");
    Complete();
}
