#pragma once

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCharacters.h"

// Waits until the player holds what one of the targets wishes for.
class TutorialConditionQuestDone : public TutorialConditionCharacters {
protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnItems(int, int, StatisticTag) { Check(); }
    void OnArrived(EntityNPC*) { Check(); }
};
