#pragma once

#include "sdk/Scripts/Units/UnitAppearance2D.h"

class Skeleton;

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
    float CurrentAnimationTimeLeft() const override;
};
