/*
 * A car on a skeleton, whose front or back view is asked for as a named state.
 */
#pragma once

#include "sdk/Scripts/Units/SkeletonAppearance.h"
#include "sdk/Scripts/Units/UnitAppearance2DCar.h"

class UnitAppearance2DCarSkeleton : public SkeletonAppearance<UnitAppearance2DCar> {
public:
    void OnWake() override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
};
