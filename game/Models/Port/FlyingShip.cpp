#include "game/Models/Port/FlyingShip.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Player.h"

void FlyingShip::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields("defaultSpeed", defaultSpeed)("speedUpSpeed", speedUpSpeed);
    fields("pathFirst", pathFirst)("Effect", Effect);
    fields.Method("StartShip", this, &FlyingShip::StartShip);
}

void FlyingShip::OnWake() {
    Vehicle::OnWake();
    current.TakeLatest(this);
}

void FlyingShip::Start() {
    if (Effect) Effect->Stop();
}

void FlyingShip::Init(EntityBase* entity, const EntityData*) {
    SetPort(dynamic_cast<EntityPort*>(entity));
}

EntityPort* FlyingShip::Port() const {
    return port;
}

void FlyingShip::SetPort(EntityPort* value) {
    port = value;
}

bool FlyingShip::unlocked() const {
    return port && Player::Current()->level() >= port->Level();
}

void FlyingShip::OnTap() {
    if (Player::Active()->IsCurrent() && unlocked()) port->OnSelect(true);
}

// ---- Trips ----

void FlyingShip::SpeedUp(Handler onReturned) {
    if (!unlocked()) return;
    speed = speedUpSpeed;
    GetObject()->SetPosition((*path)[0]);
    // Who is home can't be summoned.
    available = false;
    Summon(std::move(onReturned));
    ReturnTime = -1;
}

void FlyingShip::StartShip() {
    GetObject()->SetPosition((*pathFirst)[0]);
    Set(pathFirst->nodes);
    StartRoutine(this, FollowStart());
}

Routine FlyingShip::FollowStart() {
    co_await Seconds(2);
    auto camera = GameCamera::instance();
    camera->Zoom(GameCamera::ZoomLevel::Normal);
    camera->Follow(GetObject());
}

void FlyingShip::PathBegin() {
    ToggleWiggle(false);
    ToggleTilt(false);
    StartRoutine(this, ShowWake(), "Wake");
    StopRoutines(this, "FlightSound");
    StartRoutine(this, PlaySound("shipFly", available ? 1 : 11, 3.9f), "FlightSound");
    Vehicle::PathBegin();
}

Routine FlyingShip::ShowWake() {
    co_await Seconds(2);
    if (Effect) Effect->Play();
}

void FlyingShip::PathDone() {
    StopRoutines(this, "Wake");
    // Who was in a hurry is home before it would begin.
    if (!Audio::IsPlaying("shipFly")) StopRoutines(this, "FlightSound");
    if (Effect) Effect->Stop();
    speed = defaultSpeed;
    ToggleWiggle(true);
    available = !IsGoingBack;
    IsPathReversed = false;
    // It stays out there until it is summoned.
    if (std::exchange(IsGoingBack, false)) return;
    OnReturn();
    if (collider) collider->SetEnabled(true);
}

void FlyingShip::OnMove(SceneObject*, const Vector3& from, const Vector3& to, const Quaternion&) {
    lookVector += ((to - from).Normalised() - lookVector) * 0.2f;
    LookAlong();
}

void FlyingShip::LookAlong() {
    GetObject()->SetLocalRotation(Quaternion::Facing(lookVector));
}
