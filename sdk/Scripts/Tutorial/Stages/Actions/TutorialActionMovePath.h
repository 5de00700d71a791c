#pragma once

#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitWalk.h"

class BezierPath;

// Sends units among the targets along a path.
class TutorialActionMovePath : public TutorialActionUnitWalk {
public:
    Ref<BezierPath> Path;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    bool SendOff(Unit* unit) override;
};
