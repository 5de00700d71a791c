#pragma once

#include <string>

class Animator;
class SceneObject;

// Where a flying item lands.
class IDropTarget {
public:
    virtual ~IDropTarget() = default;
    virtual SceneObject* GetTarget() = 0;
    // What to trigger when the item arrives, if anything.
    virtual Animator* GetAnimator() = 0;
    virtual std::string GetAnimatorDropTriggerName() = 0;
};
