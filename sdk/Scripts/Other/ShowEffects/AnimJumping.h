#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Other/ShowEffects/PopOnEnable.h"

// Hops on the spot every few seconds.
class AnimJumping : public PopOnEnable {
public:
    float JumpHeight = 0.8f;
    // Along the object's own upward direction instead of the world's.
    bool JumpInLocalSpace = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    static Routine JumpAnimation(Ref<SceneObject> obj, Vector3 jumpOffset, bool isLooped);
    static Routine JumpAnimation(Ref<SceneObject> obj, float height, bool isLooped) {
        return JumpAnimation(std::move(obj), Vector3::Up() * height, isLooped);
    }
    // At once. The object stretches about its scale.
    static Routine JumpOnce(Ref<SceneObject> obj, Vector3 jumpOffset, Vector3 scale);

protected:
    void Jump();

    Vector3 baseScale{1, 1, 1};
};
