/*
 * Picks a car's front or back view and its mirroring from the way to its target.
 */
#include "sdk/Scripts/Units/UnitAppearance2DCar.h"

#include <cmath>

#include "engine/base/Fields.h"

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
    // Down and right is true == true, so mirrored, as is up and left; up and right is false ==
    // true and stays as drawn.
    SetReverted(IsDown == (right > 0));
}
