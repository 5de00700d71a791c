#pragma once

#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes lines of the quest window the targets: those of steps of one class.
class TutorialActionSelectQuestTask : public TutorialAction {
public:
    TypeSerialized TaskType;
    // The line's button, which leads the player there.
    bool TargetShowButton = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
