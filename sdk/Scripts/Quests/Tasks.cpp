#include "sdk/Scripts/Quests/Tasks.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void Tasks::Fields(FieldVisitor& fields) {
    TaskManagerBasic::Fields(fields);
    fields("QuestWaitTime", QuestWaitTime);
}

EntityBase* Tasks::GetTarget(const SharedQuest& order) const {
    std::vector<EntityCitizen*> all = ::Player::Current()->Entities->GetEntities<EntityCitizen>();
    std::vector<EntityCitizen*> waiting;
    for (EntityCitizen* citizen : all) {
        if (order && citizen->CurrentQuest() == order) return citizen;
        if (citizen->IsWaitingForQuest()) waiting.push_back(citizen);
    }
    return Extensions::GetRandom(waiting.empty() ? all : waiting);
}
