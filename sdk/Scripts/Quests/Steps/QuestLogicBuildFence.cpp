#include "sdk/Scripts/Quests/Steps/QuestLogicBuildFence.h"

#include <algorithm>

#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

int QuestLogicBuildFence::GetProgress() const {
    auto fences = HouseFenceBuilder::Instance();
    if (!fences) return 0;
    EntityList houses = ::Player::Current()->Entities->GetEntities(EntityCategory::House);
    return int(std::ranges::count_if(
        houses, [&](const EntityBase* house) { return fences->FenceExists(house->ID(), Data->id); }));
}
