#pragma once

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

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

protected:
    // Shorter ways don't turn it.
    static constexpr float noticeable = 0.001f;

    // As the main camera sees it.
    static Vector3 OfCamera(const Vector3& direction);
};
