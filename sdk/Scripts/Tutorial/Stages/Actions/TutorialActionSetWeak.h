#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// A weak lesson doesn't keep the game from being saved, and counts as not played yet.
class TutorialActionSetWeak : public TutorialAction {
public:
    bool IsWeak = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
