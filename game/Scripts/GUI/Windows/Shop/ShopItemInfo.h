#pragma once

#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"
#include "sdk/Examples/Database/EntityData.h"

// What a cell of the shop shows, as of now.
class ShopItem::ShopItemInfo : public InfoBase {
public:
    std::string Name;
    const EntityBuildData* Pack = nullptr;
    const EntityBuildData* FinalPack = nullptr;
    bool InfoButtonActive = true;
    EntityData::CanBuyInfo Buyable = EntityData::CanBuyResult::Success;

    explicit ShopItemInfo(const EntityData* entity);
};
