#include "sdk/Scripts/Quests/Tasks.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void Tasks::Fields(FieldVisitor& fields) {
    TaskManagerBasic::Fields(fields);
    fields("QuestWaitTime", QuestWaitTime);
}

EntityBase* Tasks::GetTarget(const SharedQuest& order) const {
    // Best somebody who can be served, and who stands behind no house.
    auto worth = [](const EntityCitizen& citizen) {
        if (!citizen.IsWaitingForQuest()) return 0;
        bool isSeen = citizen.ViewObject && !Map::IsHidden(citizen.ViewObjectWorldPosition());
        return 1 + isSeen + 2 * citizen.CurrentQuest()->ready();
    };
    std::vector<EntityCitizen*> best;
    int highest = 0;
    for (EntityCitizen* citizen : ::Player::Current()->Entities->GetEntities<EntityCitizen>()) {
        if (order && citizen->CurrentQuest() == order) return citizen;
        int value = worth(*citizen);
        if (value > highest) best.clear();
        highest = std::max(highest, value);
        if (value == highest) best.push_back(citizen);
    }
    return Extensions::GetRandom(best);
}
