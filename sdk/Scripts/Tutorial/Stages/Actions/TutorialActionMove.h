#pragma once

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitWalk.h"

class Unit;

class TutorialActionMove : public TutorialActionUnitWalk {
public:
    Vector3 Target;
    // Above zero they wander about there.
    Vector2 AreaSize;

    void Fields(FieldVisitor& fields) override;

protected:
    bool SendOff(Unit* unit) override;
};
