#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"

// A producer that takes no new work while too many products wait.
class EntityBusiness : public EntityProducer {
public:
    void Init() override;
    void Deserialize(const JsonObject& record) override;
    // A place in the queue is free.
    bool IsIdle() const override;

    // As many products may wait as jobs.
    int maxDropLenght() const { return jobs->GetQueueSlots(); }
    // Its bonus takes no room.
    bool DropIsFull() const;
    void TurnOnAnimations();
};
