#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/GUI/IDropTarget.h"

// Items land on its own object, and nothing moves there.
class DropTargetSample : public Component, public IDropTarget {
public:
    SceneObject* GetTarget() override { return GetObject(); }
    Animator* GetAnimator() override { return nullptr; }
    std::string GetAnimatorDropTriggerName() override { return {}; }
};
