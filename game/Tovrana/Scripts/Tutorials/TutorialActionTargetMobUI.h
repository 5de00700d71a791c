#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes parts of the window with a customer's wish the targets.
class TutorialActionTargetMobUI : public TutorialAction {
public:
    // What he wishes for.
    bool Needs = true;
    // Himself.
    bool Mobs = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
