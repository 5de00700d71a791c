#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Waits for an achievement and points at its reward in the open window.
class TutorialActionAchievementSelect : public TutorialAction {
protected:
    void Begin() override;
};
