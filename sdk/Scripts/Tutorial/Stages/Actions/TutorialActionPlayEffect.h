#pragma once

#include <string>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Plays an effect at the first entity.
class TutorialActionPlayEffect : public TutorialAction {
public:
    std::string EffectName = "Puff";

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override { return "PlayEffect: " + EffectName; }

protected:
    void Begin() override;
};
