#pragma once

#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes lines of the quest window targets: those of one kind of step.
class TutorialActionSelectQuestTask : public TutorialAction {
public:
    TypeSerialized TaskType;
    // The button of the line that leads there, and not the line.
    bool TargetShowButton = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
