#pragma once

#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobAction.h"

// Leads the player to collect what is finished.
class TutorialPrefabJobCollect : public TutorialPrefabJobAction {
protected:
    bool CheckComplete(ComponentJobQueueData* queue) const override { return !queue->GotDrop(); }
    void Subscribe() override;
    void Unsubscribe() override;
    void ShowTapArrow() override;

private:
    void OnDropsClaimed(ComponentJobQueueData*) { CheckConditions(); }
    void PointAtDrop();
};
