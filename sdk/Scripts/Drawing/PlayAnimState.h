#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Animator;

// Plays the animation whose number an animated value gives.
class PlayAnimState : public Component {
public:
    Ref<Animator> Anim;
    std::vector<std::string> Animations;
    float CurrentClipIndex = -1;
    void Fields(FieldVisitor& fields) override;
    void Update() override;

private:
    int previousClip = -1;
};
