#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class Player;
class WindowBase;

// Waits for a level.
class TutorialConditionOnLevel : public TutorialCondition {
public:
    int Level = 1;
    // Until the experience bar has shown it.
    bool WaitForAnimation = true;
    // Until the window that tells of it was closed.
    bool WaitForWindow = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void StageUpdate() override;
    void End() override;

private:
    void CheckLevel(Player* player);
    void OnWindowClosed(WindowBase* window);
    void OnAnimation(int item);
};
