#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionShipReturn.h"

#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionShipReturn::Begin() {
    port = Player::Current()->Entities->GetEntity<EntityPort>();
    if (!port) return Complete();
    port->OnShipReturn.Add(this, &TutorialConditionShipReturn::Complete);
}

void TutorialConditionShipReturn::End() {
    if (port) port->OnShipReturn.RemoveAll(this);
}
