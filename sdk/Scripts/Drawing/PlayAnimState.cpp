#include "sdk/Scripts/Drawing/PlayAnimState.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/motion/Animator.h"

void PlayAnimState::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Anim", Anim)("Animations", Animations)("CurrentClipIndex", CurrentClipIndex);
}

void PlayAnimState::Update() {
    if (CurrentClipIndex < 0 || Animations.empty() || !Anim) return;
    int clip = RoundEven(CurrentClipIndex);
    if (clip == previousClip) return;
    previousClip = clip;
    Anim->Play(Animations[std::size_t(std::clamp(clip, 0, int(Animations.size()) - 1))]);
}
