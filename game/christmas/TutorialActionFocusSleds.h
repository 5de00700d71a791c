#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// The sleigh becomes a target, and a player who is led goes along with it.
class TutorialActionFocusSleds : public TutorialAction {
protected:
    void Begin() override;
};
