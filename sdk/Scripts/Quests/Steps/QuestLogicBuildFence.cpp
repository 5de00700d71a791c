#include "sdk/Scripts/Quests/Steps/QuestLogicBuildFence.h"

#include <algorithm>

#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

// After a load the player has fences whose pieces don't stand yet.
int QuestLogicBuildFence::GetProgress() const {
    auto fences = HouseFenceBuilder::Instance();
    if (!fences) return 0;
    EntityList houses = ::Player::Current()->Entities->GetEntities(EntityCategory::House);
    return int(std::ranges::count_if(houses, [&](const EntityBase* house) {
        SharedFence fence = fences->GetFenceByHouseID(house->ID());
        return fence && fence->FenceID == Data->id;
    }));
}

std::string QuestLogicBuildFence::GetObjectivesCorrect() const {
    return Data ? "" : "Data is not specified";
}
