#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes what can be touched of the open production window the target.
class TutorialActionTargetUIGarbageInterface : public TutorialAction {
public:
    // Its first cell.
    bool DragItem = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
