#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Calls the carrier of a board.
class TutorialActionBoardVehicleSummon : public TutorialAction {
protected:
    void Begin() override;
};
