#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Forgets the entities that can't be tapped.
class TutorialActionDropUnclikable : public TutorialAction {
protected:
    void Begin() override;
};
