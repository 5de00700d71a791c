#pragma once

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
