#pragma once

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Moves the targets.
class TutorialActionSetPosition : public TutorialAction {
public:
    // The others are placed around the first one, which stays.
    bool FirstEntityAsRoot = false;
    Vector3 Position;
    // The width of the area over which they are spread.
    Vector3 RandomOffset;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
