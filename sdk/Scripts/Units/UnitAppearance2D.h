#pragma once

#include "sdk/Scripts/Units/UnitAppearance.h"

class Skeleton;

// A flat figure, drawn facing left and mirrored when it goes to the right.
class UnitAppearance2D : public UnitAppearance {
public:
    // Of the main camera.
    Vector3 Right = Vector3::Right();

    void OnWake() override;
    bool Reverted() const override { return GetObject()->LocalScale().x < 0; }
    void SetReverted(bool value) override;
    void TurnToward(const Vector3& position) override;
    void OnMove(const Vector3& position, float speed) override;
};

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

class UnitAppearance2DCarAnimator : public UnitAppearance2DCar {
public:
    using UnitAppearance2DCar::TriggerState;
    void TriggerState(std::int32_t hash) override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
};

class UnitAppearance2DSkeleton : public UnitAppearance2D {
public:
    Ref<::Skeleton> Skeleton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void TriggerState(std::int32_t hash) override;
    void TriggerState(const std::string& name) override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
    using UnitAppearance2D::OnPause;
    void OnPause() override;
};

class UnitAppearance2DCarSkeleton : public UnitAppearance2DCar {
public:
    Ref<::Skeleton> Skeleton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void TriggerState(std::int32_t hash) override;
    void TriggerState(const std::string& name) override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
};
