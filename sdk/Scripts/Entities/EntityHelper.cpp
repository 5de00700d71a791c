#include "sdk/Scripts/Entities/EntityHelper.h"

#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

int EntityHelper::BuildTime(const EntityData* row) {
    return row->GetBuildTime();
}
int EntityHelper::BuildReward(const EntityData* row) {
    return row->GetBuildReward();
}
SharedItem EntityHelper::Price(const EntityData* row) {
    return row ? row->GetPrice() : Item::Coins(0);
}
SharedItem EntityHelper::SellPrice(const EntityData* row) {
    return row->SellPrice();
}
int EntityHelper::Count(const EntityData* row) {
    return int(Player::Current()->Entities->GetEntities(row).size());
}
EntityData::CanBuyInfo EntityHelper::Buyable(const EntityData* row) {
    return row->CanBuy();
}
int EntityHelper::MaxCount(const EntityData* row) {
    return row->GetMaximum();
}
int EntityHelper::MinLevel(const EntityData* row) {
    return row->GetMinLevel();
}
