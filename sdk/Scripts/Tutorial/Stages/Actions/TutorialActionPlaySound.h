#pragma once

#include <string>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Plays a sound.
class TutorialActionPlaySound : public TutorialAction {
public:
    std::string SoundName = "Exp";

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override { return "PlaySound: " + SoundName; }

protected:
    void Begin() override;
};
