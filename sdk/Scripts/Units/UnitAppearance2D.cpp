/*
 * Mirrors a flat figure by the sign of its x scale, depending on which side of the camera's view
 * its target lies.
 */
#include "sdk/Scripts/Units/UnitAppearance2D.h"

#include <cmath>

#include "engine/view/Camera.h"
#include "sdk/Scripts/Tools/Hash.h"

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
    // The way has length 1 here, so its direction counts and not its distance: straight to the
    // right gives 1 and mirrors, straight up gives 0 and changes nothing.
    if (std::abs(side) >= noticeable) SetReverted(side > 0);
}

void UnitAppearance2D::OnMove(const Vector3& position, float) {
    IsMoving = true;
    TurnToward(position);
    TriggerState(Hash::idMove);
}

Vector3 UnitAppearance2D::OfCamera(const Vector3& direction) {
    Camera* camera = Camera::Main();
    return camera ? camera->GetObject()->Rotation() * direction : direction;
}
