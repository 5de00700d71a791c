#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes building sites of the targets, from which they come back as they were.
class TutorialActionPackEntity : public TutorialAction {
protected:
    void Begin() override;
};
