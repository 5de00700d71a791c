#include "engine/motion/AnimatedPose.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/motion/MotionTimeline.h"
#include "engine/scene/SceneObject.h"

void AnimatedPose::Begin(SceneObject* root, const std::vector<MotionTrack>& tracks) {
    std::vector<Entry> former = std::move(entries);
    entries.clear();
    for (const MotionTrack& track : tracks) {
        SceneObject* object = track.object.empty() ? root : root->FindChild(track.object);
        AnimatedProperty property(object, track.property);
        if (!property) {
            Log::Warning("An animation of " + root->name + " finds no " + track.property + " on '" +
                         track.object + "'");
            continue;
        }
        PropertyValue now = property.Read();
        auto known = std::find_if(former.begin(), former.end(),
                                  [&](const Entry& entry) { return entry.property == property; });
        bool isKnown = known != former.end();
        entries.push_back({property, &track, now, isKnown ? known->before : now});
        if (isKnown) former.erase(known);
    }
    for (Entry& entry : former) {
        if (entry.property) {
            entries.push_back({entry.property, nullptr, entry.property.Read(), entry.before});
        }
    }
}

void AnimatedPose::Write(float time, float share) {
    // Activating an object runs its hooks, which may come back here.
    for (std::size_t i = 0; i < entries.size(); ++i) {
        Entry entry = entries[i];
        PropertyValue value = entry.track ? entry.track->At(time, entry.property.IsStepped()) : entry.before;
        entry.property.Write(entry.property.Blend(entry.from, value, share));
    }
    if (share >= 1) std::erase_if(entries, [](const Entry& entry) { return !entry.track; });
}
