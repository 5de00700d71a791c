#pragma once

#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class AnimatorController;
class SceneObject;

// A flat character: pictures that hang together, and how they move.
class SkeletonData : public DataAsset {
public:
    Ref<SceneObject> model;
    // Its states are the character's animations.
    const AnimatorController* animations = nullptr;

    void Fields(FieldVisitor& fields) override;
};
