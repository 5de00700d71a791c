#pragma once

#include "sdk/Scripts/Units/UnitAppearance2D.h"

// A flat car with a front and a back view, drawn driving to the lower left and the upper right.
class UnitAppearance2DCar : public UnitAppearance2D {
public:
    StringHashed AnimFwdMove = "edet_levo";
    StringHashed AnimBackMove = "edet_pravo";
    StringHashed AnimFwdIdle = "stoit_levo";
    StringHashed AnimBackIdle = "stoit_pravo";
    // Of the main camera.
    Vector3 Up = Vector3::Up();
    // It drives down the screen, so its front is seen.
    bool IsDown = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void TurnToward(const Vector3& position) override;

protected:
    const StringHashed& MoveState() const { return IsDown ? AnimFwdMove : AnimBackMove; }
    const StringHashed& IdleState() const { return IsDown ? AnimFwdIdle : AnimBackIdle; }
};
