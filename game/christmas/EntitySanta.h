#pragma once

#include "game/christmas/EntityFestiveCitizen.h"

// Waits beside his sleds. What he is given becomes part of the snowman, as long as that one is being built.
class EntitySanta : public EntityFestiveCitizen {
public:
    void OnAfterStateChanged(EntityState newState) override;

protected:
    void GetTarget(EntityBase* previous) override;
};
