#pragma once

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Sends the targets somewhere.
class TutorialActionMove : public TutorialAction {
public:
    Vector3 Target;
    // Above zero they wander about there.
    Vector2 AreaSize;
    bool FirstTargetOnly = true;
    bool WaitForComplete = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
