#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPortCollect.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"

void TutorialActionPortCollect::Begin() {
    port = LivingTarget<EntityPort>();
    if (!port) Log::Error("No ports found");
    if (!port || port->IsCollected || !port->IsAllCompleted()) return Complete();
    port->OnRewardTaken.Add(this, &TutorialActionPortCollect::Complete);
}

void TutorialActionPortCollect::End() {
    if (port) port->OnRewardTaken.RemoveAll(this);
    port = nullptr;
}
