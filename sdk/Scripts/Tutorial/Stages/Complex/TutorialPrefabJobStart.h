#pragma once

#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobAction.h"

// Leads the player to start production.
class TutorialPrefabJobStart : public TutorialPrefabJobAction {
public:
    // What the player lacks of the ingredients is given.
    bool AddLacking = false;

    void Fields(FieldVisitor& fields) override;

protected:
    bool CheckComplete(ComponentJobQueueData* queue) const override;
    void Subscribe() override;
    void Unsubscribe() override;

private:
    void GiveLacking();
    void OnProduceBegin(ComponentJobQueueData*, SharedJob) { CheckConditions(); }
};
