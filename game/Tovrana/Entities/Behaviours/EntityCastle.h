#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

class QuestActionsOrder;

// The castle. Once its land is open it tells the level from which the prince is there.
class EntityCastle : public EntityStatic {
public:
    void Init() override;
    // False lets the tap go on.
    bool OnTap(bool isOwnTown);

private:
    void OnQuestComplete(QuestActionsOrder* order);
    static Routine Renew(Ref<EntityCastle> castle);
};
