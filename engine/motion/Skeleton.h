#pragma once

#include <string>

#include "engine/motion/SkeletonData.h"
#include "engine/scene/Component.h"

class Animator;

// Shows a flat character below its object.
class Skeleton : public Component {
public:
    const SkeletonData* data = nullptr;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override { Initialize(); }

    // Shows what `data` says now, in place of what was there.
    void Initialize();
    // One that plays already goes on.
    void SetAnimation(const std::string& name);
    const std::string& AnimationName() const;
    // Until the end of the present pass, in seconds.
    float AnimationTimeLeft() const;

private:
    Ref<SceneObject> model;
    Ref<Animator> animator;
};
