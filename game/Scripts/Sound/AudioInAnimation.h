#pragma once

#include <string>

#include "engine/device/Audio.h"
#include "engine/scene/Component.h"

// For animations of its object: plays sounds and forgets them.
class AudioInAnimation : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void PlaySound(const std::string& name) { Audio::Play(name); }
};
