/*
 * A car whose playback rate follows the distance to its target, set on the animator itself.
 */
#pragma once

#include "sdk/Scripts/Units/UnitAppearance2DCar.h"

class UnitAppearance2DCarAnimator : public UnitAppearance2DCar {
public:
    using UnitAppearance2DCar::TriggerState;
    void TriggerState(std::int32_t hash) override;
    void OnMove(const Vector3& position, float speed) override;
    void OnStop() override;
};
