#pragma once

#include <string>

#include "engine/device/Audio.h"
#include "engine/scene/Component.h"

// For animations of its object: plays one sound at a time, which can be stopped.
class SoundEventHandler : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void OnDestroy() override { stopSound(0); }

    void playSound(const std::string& soundID);
    // Fades it out over the seconds, if any.
    void stopSound(float fade);
    void stopPermanent(float fade) { stopSound(fade); }

private:
    // What it plays now; 0 is none.
    Audio::Playing player = 0;
};
