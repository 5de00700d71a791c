#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

class QuestActionsOrder;

// The castle. What a tap on it tells is up to its model.
class EntityCastle : public EntityStatic {
public:
    void Init() override;
    // False lets the tap go on.
    bool OnTap(bool isOwnTown);

private:
    void OnQuestComplete(QuestActionsOrder* order);
    static Routine Renew(Ref<EntityCastle> castle);
};
