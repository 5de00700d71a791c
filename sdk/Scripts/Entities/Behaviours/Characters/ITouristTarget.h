#pragma once

#include "engine/base/Event.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class EntityNPC;
class EntityTourist;
class ItemData;

// Where a visitor may stand and ask for something.
class ITouristTarget {
public:
    Event<> OnTaskChanged;

    virtual ~ITouristTarget() = default;
    virtual bool CanGetTask(EntityNPC* visitor) = 0;
    virtual SharedQuest GetTask(const ItemData* preferedItem) = 0;
    // In the place itself, and beside it.
    virtual Vector3 GetTargetPosition() = 0;
    virtual Vector3 GetTargetNearPosition() = 0;
    // How the tourist shows his joy.
    virtual Routine TaskComplete(EntityTourist* tourist) = 0;
};
