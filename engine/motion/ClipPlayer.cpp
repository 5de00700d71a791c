#include "engine/motion/ClipPlayer.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/AnimationClip.h"

void ClipPlayer::Fields(FieldVisitor& fields) {
    MotionComponent::Fields(fields);
    fields("clips", clips)("playsByItself", playsByItself)("speed", speed);
}

void ClipPlayer::OnEnabled() {
    if (playsByItself && !clip && !clips.empty()) Play(clips.front()->Title());
    if (clip) BeginSteps();
}

const AnimationClip* ClipPlayer::Find(std::string_view title) const {
    auto found = std::find_if(clips.begin(), clips.end(), [title](const AnimationClip* candidate) {
        return candidate && candidate->Title() == title;
    });
    return found == clips.end() ? nullptr : *found;
}

bool ClipPlayer::CrossFade(std::string_view title, float seconds) {
    const AnimationClip* found = Find(title);
    if (!found) return false;
    clip = found;
    head = {};
    fade = 0;
    fadeLength = seconds;
    isPoseOld = true;
    ++run;
    BeginSteps();
    return true;
}

void ClipPlayer::Stop() {
    clip = nullptr;
    ++run;
    EndSteps();
}

void ClipPlayer::Rest() {
    Stop();
    pose.Begin(GetObject(), {});
    pose.Write(0);
}

void ClipPlayer::StepMotion(float seconds) {
    const int current = run;
    const MotionTimeline& timeline = clip->timeline;
    fade += seconds;
    float left = seconds * std::max(speed, 0.0f);
    while (const MotionEvent* event = timeline.Advance(head, left)) {
        event->Send(GetObject());
        if (run != current || !IsRunning()) return;
    }
    if (isPoseOld) {
        isPoseOld = false;
        pose.Begin(GetObject(), timeline.tracks);
    }
    bool isOver = timeline.IsOver(head);
    pose.Write(head.time, isOver || fade >= fadeLength ? 1 : fade / fadeLength);
    // The pose may have activated somebody who played something else.
    if (!isOver || run != current || !IsRunning()) return;
    std::string title = clip->Title();
    Stop();
    onFinish(title);
}
