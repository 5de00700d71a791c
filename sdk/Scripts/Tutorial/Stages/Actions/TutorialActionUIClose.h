#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class WindowBase;

// Closes a window, or all of them.
class TutorialActionUIClose : public TutorialAction {
public:
    Ref<WindowBase> Target;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
