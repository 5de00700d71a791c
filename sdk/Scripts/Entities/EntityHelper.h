#pragma once

#include "sdk/Examples/Database/EntityData.h"

// Shop values of an entity type for the current player.
namespace EntityHelper {

int BuildTime(const EntityData* row);
int BuildReward(const EntityData* row);
// No coins without a row.
SharedItem Price(const EntityData* row);
SharedItem SellPrice(const EntityData* row);
// Buildings in storage don't count.
int Count(const EntityData* row);
EntityData::CanBuyInfo Buyable(const EntityData* row);
int MaxCount(const EntityData* row);
int MinLevel(const EntityData* row);

}  // namespace EntityHelper
