#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"

class ComponentJobQueueData;

// Bears fruit as often as it has lives. Once it is dead it can be cleared away.
class EntityPlant : public EntityCollectable {
public:
    inline static Static<Event<EntityPlant*>> OnReady;
    // One fruit was picked.
    inline static Static<Event<EntityPlant*>> OnCollect;

    Ref<ComponentJobQueueData> jobs;
    const ItemData* Fruit = nullptr;

    bool IsDead() const;
    bool GotDrop() const;
    void StartGrow();
    // Picks one fruit. True when the tap was for the fruit.
    bool OnTap(bool isOwnTown);

    void Init() override;
    void Start() override { StartGrow(); }
    EntityState OnStateChanged(EntityState newState) override;
    bool CanCollect() const override { return IsDead() && EntityCollectable::CanCollect(); }
    bool Collect(bool forced) override { return IsDead() && EntityCollectable::Collect(forced); }

private:
    void OnHarvest();
    void Play(const char* state);
};
