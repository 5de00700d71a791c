#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes a decoration that the player has the target, in the window of the Christmas tree.
class TutorialActionSelectTreeDecor : public TutorialAction {
protected:
    void Begin() override;

private:
    // None while there is nothing to choose.
    SceneObject* FindCell() const;
};
