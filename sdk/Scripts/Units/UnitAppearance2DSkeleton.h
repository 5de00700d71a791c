/*
 * A walking figure whose states are asked for by name and whose remaining time comes from its
 * skeleton, zero without one.
 */
#pragma once

#include "sdk/Scripts/Units/SkeletonAppearance.h"
#include "sdk/Scripts/Units/UnitAppearance2D.h"

class UnitAppearance2DSkeleton : public SkeletonAppearance<UnitAppearance2D> {
public:
    void OnWake() override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
    using UnitAppearance2D::OnPause;
    void OnPause() override;
    float CurrentAnimationTimeLeft() const override;
};
