#include "game/christmas/ChristmasTreePresent.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Other/ObjectParticle.h"

namespace {

// Of the box's own hops.
constexpr float lidHop = 0.3f;

}  // namespace

void ChristmasTreePresent::Fields(FieldVisitor& fields) {
    AnimJumping::Fields(fields);
    fields("Top", Top);
    fields.Method("SetJumping", this, &ChristmasTreePresent::SetJumping);
}

void ChristmasTreePresent::OnWake() {
    AnimJumping::OnWake();
    bottomStartPosition = TransformTarget->LocalPosition();
    topStartPosition = Top->LocalPosition();
}

void ChristmasTreePresent::OnEnabled() {
    SetIdle();
    AnimJumping::OnEnabled();
    StartRoutine(this, JumpAnimation(Top, JumpHeight * lidHop, true));
}

void ChristmasTreePresent::SetJumping() {
    SetIdle();
    Jump();
    StartRoutine(this, JumpAnimation(Top, JumpHeight * lidHop, true));
}

void ChristmasTreePresent::SetIdle() {
    StopRoutines(this);
    TransformTarget->SetLocalPosition(bottomStartPosition);
    // Also ends what still plays.
    TweenScaleMulti::Begin(TransformTarget, 0, baseScale, {Vector3::One()});
    Top->SetLocalPosition(topStartPosition);
    Top->SetActive(true);
}

RoutineHandle ChristmasTreePresent::OpenUp() {
    SetIdle();
    return StartRoutine(this, ROpenUp());
}

Routine ChristmasTreePresent::ROpenUp() {
    Vector3 scale = TransformTarget->LocalScale();
    Ref crouch = TweenScaleMulti::Begin(TransformTarget, 0.4f, scale, {{1, 1, 1}, {1.1f, 0.75f, 1.1f}});
    while (crouch && crouch->IsEnabled()) co_await NextFrame();
    TweenScaleMulti::Begin(TransformTarget, 0.1f, scale,
                           {{1.1f, 0.85f, 1.1f}, {0.95f, 1.1f, 0.95f}, {1, 1, 1}});
    ThrowLid();
}

void ChristmasTreePresent::ThrowLid() {
    SceneObject* lid = Top->Copy();
    lid->SetParent(Top, Keep::Local);
    lid->SetLocalPosition({});
    lid->SetLocalRotation({});
    lid->SetLocalScale(Vector3::One());
    lid->SetParent(nullptr, Keep::World);
    auto* flight = lid->AddComponent<ObjectParticle>();
    flight->UseBounce = true;
    flight->Life = Random::Range(1.3f, 2.0f);
    flight->AngleSpeed = {0, 0, Random::Range(-270.0f, 270.0f)};
    float aside = Random::Range(-2.0f, 2.0f);
    flight->Speed = {aside, 6, Random::Range(-2.0f, 2.0f)};
    flight->Gravity = {0, -9.81f, 0};
    Top->SetActive(false);
}
