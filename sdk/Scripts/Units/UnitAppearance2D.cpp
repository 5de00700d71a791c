#include "sdk/Scripts/Units/UnitAppearance2D.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/motion/Skeleton.h"
#include "engine/view/Camera.h"
#include "sdk/Scripts/Tools/Hash.h"

namespace {

constexpr float noticeable = 0.001f;

Vector3 OfCamera(const Vector3& direction) {
    Camera* camera = Camera::Main();
    return camera ? camera->GetObject()->Rotation() * direction : direction;
}

void WarnOfHash(const UnitAppearance& appearance) {
    Log::Warning("States of a skeleton can't be played by hash: " + appearance.DisplayName());
}

}  // namespace

// ---- Figures ----

void UnitAppearance2D::OnWake() {
    UnitAppearance::OnWake();
    Right = OfCamera(Vector3::Right());
}

void UnitAppearance2D::SetReverted(bool value) {
    Vector3 scale = GetObject()->LocalScale();
    scale.x = value ? -std::abs(scale.x) : std::abs(scale.x);
    GetObject()->SetLocalScale(scale);
}

void UnitAppearance2D::TurnToward(const Vector3& position) {
    float side = Vector3::Dot(Right, (position - GetObject()->Position()).Normalised());
    if (std::abs(side) >= noticeable) SetReverted(side > 0);
}

void UnitAppearance2D::OnMove(const Vector3& position, float) {
    IsMoving = true;
    TurnToward(position);
    TriggerState(Hash::idMove);
}

void UnitAppearance2DSkeleton::Fields(FieldVisitor& fields) {
    UnitAppearance2D::Fields(fields);
    fields("Skeleton", Skeleton);
}

void UnitAppearance2DSkeleton::OnWake() {
    UnitAppearance2D::OnWake();
    // The skeleton moves by itself.
    Animator = nullptr;
    if (auto found = GetObject()->GetComponentInChildren<::Skeleton>(true)) Skeleton = found;
}

void UnitAppearance2DSkeleton::TriggerState(std::int32_t) {
    WarnOfHash(*this);
}

void UnitAppearance2DSkeleton::TriggerState(const std::string& name) {
    if (Skeleton) Skeleton->SetAnimation(name);
}

void UnitAppearance2DSkeleton::OnMove(const Vector3& position, float) {
    TurnToward(position);
    TriggerState("walk");
}

void UnitAppearance2DSkeleton::OnStop() {
    PlayRandomIdle();
}

void UnitAppearance2DSkeleton::OnPause() {
    if (!OnPauseAnimation.Value().empty()) TriggerState(OnPauseAnimation.Value());
}

// ---- Cars ----

void UnitAppearance2DCar::Fields(FieldVisitor& fields) {
    UnitAppearance2D::Fields(fields);
    fields("AnimFwdMove", AnimFwdMove)("AnimBackMove", AnimBackMove);
    fields("AnimFwdIdle", AnimFwdIdle)("AnimBackIdle", AnimBackIdle);
}

void UnitAppearance2DCar::OnWake() {
    UnitAppearance2D::OnWake();
    Up = OfCamera(Vector3::Up());
}

void UnitAppearance2DCar::TurnToward(const Vector3& position) {
    Vector3 way = position - GetObject()->Position();
    float right = Vector3::Dot(way, Right), up = Vector3::Dot(way, Up);
    if (std::abs(right) < noticeable && std::abs(up) < noticeable) return;
    IsDown = up < 0;
    SetReverted(IsDown == (right > 0));
}

void UnitAppearance2DCarAnimator::TriggerState(std::int32_t hash) {
    if (Animator) Animator->speed = 1;
    UnitAppearance2DCar::TriggerState(hash);
}

// Its wheels turn more slowly as it comes to a halt.
void UnitAppearance2DCarAnimator::OnMove(const Vector3& position, float) {
    if (!IsAnimatorReady()) return;
    float distance = Vector3::Distance(position, GetObject()->Position());
    Animator->speed = std::min(1.0f, distance * 60 / (speed() > 0 ? speed() : 3));
    TurnToward(position);
    Animator->Play(MoveState().Hash());
}

void UnitAppearance2DCarAnimator::OnStop() {
    if (!IsAnimatorReady()) return;
    Animator->speed = 1;
    Animator->Play(IdleState().Hash());
}

void UnitAppearance2DCarSkeleton::Fields(FieldVisitor& fields) {
    UnitAppearance2DCar::Fields(fields);
    fields("Skeleton", Skeleton);
}

void UnitAppearance2DCarSkeleton::OnWake() {
    UnitAppearance2DCar::OnWake();
    Animator = nullptr;
    if (!Skeleton) Skeleton = GetObject()->GetComponentInChildren<::Skeleton>(true);
}

void UnitAppearance2DCarSkeleton::TriggerState(std::int32_t) {
    WarnOfHash(*this);
}

void UnitAppearance2DCarSkeleton::TriggerState(const std::string& name) {
    if (Skeleton) Skeleton->SetAnimation(name);
}

void UnitAppearance2DCarSkeleton::OnMove(const Vector3& position, float) {
    TurnToward(position);
    TriggerState(MoveState().Value());
}

void UnitAppearance2DCarSkeleton::OnStop() {
    TriggerState(IdleState().Value());
}
