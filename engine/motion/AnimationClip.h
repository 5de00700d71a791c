#pragma once

#include "engine/content/DataAsset.h"
#include "engine/motion/MotionTimeline.h"

// A movement that a ClipPlayer plays by its title. Many clips may have one title, such as the "Show" of each
// kind of window.
class AnimationClip : public DataAsset {
public:
    // Empty: the asset's own name.
    std::string title;
    MotionTimeline timeline;

    const std::string& Title() const { return title.empty() ? name : title; }
    void Fields(FieldVisitor& fields) override;
};
