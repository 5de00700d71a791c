#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class TaskData;

// The orders that were written by hand for a generator can be given again.
class TutorialActionResetPremades : public TutorialAction {
public:
    const TaskData* Data = nullptr;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
