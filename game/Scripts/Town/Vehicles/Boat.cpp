#include "game/Scripts/Town/Vehicles/Boat.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/User/Player.h"

void Boat::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields.Method("OnTap", this, &Boat::OnTap);
}

void Boat::OnWake() {
    Vehicle::OnWake();
    current.TakeLatest(this);
    particleSystem = GetObject()->GetComponentInChildren<ParticleEffect>(true);
}

void Boat::Start() {
    Player::OnLoaded.Add(this, &Boat::OnLoad);
}

void Boat::OnEnabled() {
    ToggleWiggle(true);
}

void Boat::OnLoad(Player*, bool) {
    if (!path || path->count() < 2) return;
    StopRoutines(this, "StartPathRoutine");
    // A trip of the town that was shown before is over, whoever waited for its end.
    Halt();
    onReturnOnce = {};
    IsGoingBack = IsPathReversed = false;
    ReturnTime = -1;
    if (collider) collider->SetEnabled(true);
    Vector3 home = (*path)[path->count() - 1], before = (*path)[path->count() - 2];
    GetObject()->SetPosition(home);
    GetObject()->SetRotation(Quaternion::Facing(home - before));
    available = true;
}

void Boat::PathBegin() {
    Vehicle::PathBegin();
    ToggleTilt(true);
    if (particleSystem) particleSystem->Play();
}

void Boat::PathDone() {
    Halt();
    Vehicle::PathDone();
}

void Boat::Halt() {
    ToggleTilt(false);
    if (particleSystem) particleSystem->Stop();
}

void Boat::OnTap() {
    Log::Info("tap");
}
