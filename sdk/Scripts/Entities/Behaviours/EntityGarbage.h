#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"

// An obstacle that is cleared away with a tool.
class EntityGarbage : public EntityCollectable {
public:
    // Not when a whole town is cleared.
    inline static Static<Event<EntityGarbage*>> OnRemoved;

    void Init() override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    // One that stands in the town from the start is saved only once it has lost a life.
    JsonObject Serialize() override;
    void OnViewEnable() override;
    bool CanCollect() const override { return !CurrentAnimation && ItemRequired; }
    bool Collect(bool forced) override;
    void CollectLivesChange() override;
};
