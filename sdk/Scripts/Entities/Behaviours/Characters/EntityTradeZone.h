#pragma once

#include "sdk/Scripts/Entities/Behaviours/Characters/ITouristTarget.h"
#include "sdk/Scripts/Entities/EntityBase.h"

class TaskData;

// A patch of ground where one visitor at a time asks for goods.
class EntityTradeZone : public EntityBase, public ITouristTarget {
public:
    void Init() override;
    bool CanGetTask(EntityNPC* visitor) override;
    SharedQuest GetTask(const ItemData* preferedItem) override;
    Vector3 GetTargetPosition() override;
    Vector3 GetTargetNearPosition() override;
    Routine TaskComplete(EntityTourist* tourist) override;

private:
    const TaskData* generator = nullptr;
    Vector3 size;
};
