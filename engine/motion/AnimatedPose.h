#pragma once

#include <vector>

#include "engine/motion/AnimatedProperty.h"

struct MotionTrack;

// The properties that tracks move, bound to the objects of one tree. A property that the next tracks leave
// out returns to what it was before any of them moved it.
class AnimatedPose {
public:
    // The tracks must outlive the pose, as those of assets do.
    void Begin(SceneObject* root, const std::vector<MotionTrack>& tracks);
    // `share` says how far the change from the former pose has come.
    void Write(float time, float share = 1);

private:
    struct Entry {
        AnimatedProperty property;
        // None for one on its way back.
        const MotionTrack* track;
        PropertyValue from;
        PropertyValue before;
    };
    std::vector<Entry> entries;
};
