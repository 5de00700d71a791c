#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Saves the game, whoever forbids it.
class TutorialActionSave : public TutorialAction {
protected:
    void Begin() override;
};
