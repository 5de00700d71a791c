#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionStartShip.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"

void TutorialActionStartShip::Begin() {
    port = LivingTarget<EntityPort>();
    if (!port) Log::Info("Port is not found!");
    if (!port || !port->ForceStart()) return Complete();
    port->OnShipReturn.Add(this, &TutorialActionStartShip::Complete);
}

void TutorialActionStartShip::End() {
    if (port) port->OnShipReturn.RemoveAll(this);
    port = nullptr;
}
