#pragma once

#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

// The look of an animal of a farm. It is drawn going to the upper right, and mirrored on its way back.
class FarmBarnAppearance : public UnitAppearance {
public:
    void OnWake() override;
    bool Reverted() const override { return reverted; }
    void SetReverted(bool value) override;
    void TurnToward(const Vector3& position) override {
        CheckAnimDirection(position, GetObject()->Position());
    }
    void CheckAnimDirection(const Vector3& target, const Vector3& start);
    void OnMove(const Vector3& position, float speed) override;
    using UnitAppearance::TriggerState;
    // Each state begins with the pose in which the animal woke.
    void TriggerState(std::int32_t hash) override;

private:
    struct Part {
        Ref<SceneObject> object;
        Vector3 position;
        Quaternion rotation;
        bool isActive;
    };
    void SavePose(const SceneObject* object);
    void LoadPose();

    std::vector<Part> pose;
    // Of the main camera.
    Vector3 rightVector3;
    Vector3 forwardVector3;
    bool reverted = false;
};
