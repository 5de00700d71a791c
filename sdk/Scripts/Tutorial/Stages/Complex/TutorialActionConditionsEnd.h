#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Tutorial;

// The end of what a lesson waits for before it really begins: until here it is weak.
class TutorialActionConditionsEnd : public TutorialAction {
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void Begin() override;

private:
    void OnTutorialBegin(Tutorial* tutorial, int playCount);
};
