#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// The view goes along with the sleds.
class TutorialActionFocusSleds : public TutorialAction {
protected:
    void Begin() override;
};
