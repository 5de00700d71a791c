#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Lets the mermaid think of another wish.
class TutorialActionMermaidResetQuest : public TutorialAction {
protected:
    void Begin() override;
};
