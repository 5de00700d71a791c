#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionShipReturn.h"

#include "engine/base/Log.h"

void TutorialConditionShipReturn::Begin() {
    Pending("EntityPort::OnShipReturn");
    Complete();
}
