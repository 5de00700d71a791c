#pragma once

#include <functional>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Calls what the sequence that added it wants.
class TutorialActionExecute : public TutorialAction {
public:
    std::function<void()> Action;

protected:
    void Begin() override;
};
