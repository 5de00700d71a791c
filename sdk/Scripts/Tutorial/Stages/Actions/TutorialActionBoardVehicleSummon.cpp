#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBoardVehicleSummon.h"

#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"

void TutorialActionBoardVehicleSummon::Begin() {
    if (auto* board = LivingTarget<EntityBoard>()) board->ForceSummon();
    Complete();
}
