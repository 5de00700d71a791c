#pragma once

#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Opens a window, if it may be opened.
class TutorialActionUIOpen : public TutorialAction {
public:
    TypeSerialized Target;
    // With the first of the entities.
    bool OpenForTarget = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
