#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class Button;

// Waits for a tap on the first button among the targets.
class TutorialConditionClickUI : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    Ref<Button> UIElement;
};
