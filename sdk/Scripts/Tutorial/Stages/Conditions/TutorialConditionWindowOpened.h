#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class WindowBase;

// Waits until a window opens, or any.
class TutorialConditionWindowOpened : public TutorialCondition {
public:
    Ref<WindowBase> Target;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void OnWindowOpened(WindowBase* window);
};
