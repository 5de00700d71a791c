#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"

// The town office, which stands pale while it is broken. Later it tells when the prize wheel can be turned
// for nothing.
class EntityAdministration : public EntityRepairable {
public:
    // Its picture is shown then.
    int notifyItemId = 0;

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void OnViewEnable() override;
    void CompleteRepairing() override;

private:
    void ShowFreeSpin(float delay);
    Routine TryShowBubble(float delay);
    void OnRolled();
};
