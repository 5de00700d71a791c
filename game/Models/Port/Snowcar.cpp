#include "game/Models/Port/Snowcar.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"

namespace {

enum Mode { Empty, Loaded, Rewards };

}  // namespace

void Snowcar::Fields(FieldVisitor& fields) {
    FlyingShip::Fields(fields);
    fields("Modes", Modes)("Anims", Anims)("FrontWheels", FrontWheels)("WheelParticles", WheelParticles);
}

void Snowcar::SetPort(EntityPort* value) {
    if (Port()) Port()->OnRewardTaken.Remove(this, &Snowcar::OnTakeReward);
    FlyingShip::SetPort(value);
    if (value) value->OnRewardTaken.Add(this, &Snowcar::OnTakeReward);
}

bool Snowcar::HasPay() const {
    return Port() && Port()->IsAllCompleted();
}

void Snowcar::OnTakeReward() {
    Anims->CrossFade("Stay", 0.2f);
    Modes->SetMode(Empty);
}

// ---- Trips ----

void Snowcar::PathBegin() {
    Anims->CrossFade("Load", 0.2f);
    Modes->SetMode(available ? Loaded : HasPay() ? Rewards : Empty);
    speedVector = {};
    for (const Ref<SceneObject>& wheel : FrontWheels) wheel->SetLocalRotation({});
    FlyingShip::PathBegin();
}

Routine Snowcar::StartPathPrepareRoutine(Nodes) {
    co_await NextFrame();
    co_await Seconds(Anims->StateTimeLeft());
    lookVector = GetObject()->Rotation() * Vector3::Forward();
    speedVector = lookVector * 0.1f;
    for (const Ref<ParticleEffect>& snow : WheelParticles) snow->Play();
}

void Snowcar::PathDone() {
    Modes->SetMode(HasPay() ? Rewards : Empty);
    Anims->CrossFade(IsGoingBack ? "Move" : HasPay() ? "Ready" : "Stay", 0.1f);
    if (!IsGoingBack) {
        for (const Ref<ParticleEffect>& snow : WheelParticles) snow->Stop();
    }
    FlyingShip::PathDone();
}

void Snowcar::OnMove(SceneObject*, const Vector3& from, const Vector3& to, const Quaternion&) {
    Vector3 step = to - from;
    Vector3 way = step.Normalised();
    speedVector += (step - speedVector) * 0.05f;
    float turn = way.z * speedVector.x - speedVector.z * way.x;
    float lean = 15 * turn;
    Vector3 heading(way.x - way.z * lean, way.y, way.z + lean * way.x);
    lookVector += (heading - lookVector) * 0.2f;
    Vector3 wheelsAlong(speedVector.x - way.z * turn, speedVector.y, speedVector.z + turn * way.x);
    for (const Ref<SceneObject>& wheel : FrontWheels)
        wheel->SetRotation(Quaternion::Facing(wheelsAlong) * Quaternion::Euler(0, 90, 0));
    for (const Ref<ParticleEffect>& snow : WheelParticles)
        snow->particlesPerSecond = 25 * std::min(1.0f, step.Length() * 60 / speed);
    LookAlong();
}
