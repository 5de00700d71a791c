#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Keeps only the first of the entities.
class TutorialActionDropSecondaryTargets : public TutorialAction {
protected:
    void Begin() override;
};
