#pragma once

#include <string>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Plays a sound.
class TutorialActionSFX : public TutorialAction {
public:
    std::string Sound;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
