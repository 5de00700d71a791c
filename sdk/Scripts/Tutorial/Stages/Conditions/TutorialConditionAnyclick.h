#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits for a tap on the map, or for a scroll.
class TutorialConditionAnyclick : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    void OnClick(SceneObject*) { Complete(); }
};
