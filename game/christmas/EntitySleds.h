#pragma once

#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"

class EntitySanta;

// The board of the reindeer sleigh. Santa waits beside it until the sleigh leaves, and comes back when what
// it brought has been taken.
class EntitySleds : public EntityBoard {
public:
    void Init() override;
    void Start() override;

private:
    void FindSanta(EntityBase* entity);
    void DisableSanta(EntityView*, bool visible);
    void SummonSanta();
    void OnCollected(bool isSuccess);
    void SendSanta(EntityBoard*, SharedQuest);

    // None until the town has one.
    Ref<EntitySanta> santa;
};
