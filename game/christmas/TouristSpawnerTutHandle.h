#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Whether tourists may come into the town.
class TouristSpawnerTutHandle : public TutorialAction {
public:
    bool IsEnabled = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
