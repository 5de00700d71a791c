#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

class QuestActionsOrder;

// The castle, which tells the level that it needs while its area is open.
class EntityCastle : public EntityStatic {
public:
    void Init() override;
    // False lets the tap go on.
    bool OnTap(bool isOwnTown);

private:
    void OnQuestComplete(QuestActionsOrder* order);
    static Routine Renew(Ref<EntityCastle> castle);
};
