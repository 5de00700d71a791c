#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Gives up the quest of which this is a stage.
class TutorialActionAbandon : public TutorialAction {
protected:
    void Begin() override;
};
