#pragma once

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Unit;

// Sends units among the targets somewhere.
class TutorialActionUnitWalk : public TutorialAction {
public:
    bool FirstTargetOnly = true;
    bool WaitForComplete = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void StageUpdate() override;
    // False when the unit doesn't go.
    virtual bool SendOff(Unit* unit) = 0;

private:
    void Move(Unit* unit);
    void StopChecker(Unit* unit);
    void Forget(Unit* unit);

    // Those that are still on their way.
    std::vector<Ref<Unit>> waitList;
};

class TutorialActionMove : public TutorialActionUnitWalk {
public:
    Vector3 Target;
    // Above zero they wander about there.
    Vector2 AreaSize;

    void Fields(FieldVisitor& fields) override;

protected:
    bool SendOff(Unit* unit) override;
};
