#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"

// A producer that takes no new work while too many products wait.
class EntityBusiness : public EntityProducer {
public:
    // It is full with so many products: as many as there are places for jobs at first.
    int maxDropLenght = 6;

    void Init() override;
    void Deserialize(const JsonObject& record) override;
    // A place in the queue is free.
    bool IsIdle() const override;

    bool DropIsFull() const;
    void TurnOnAnimations();
};
