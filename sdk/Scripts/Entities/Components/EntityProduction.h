#pragma once

#include "sdk/Scripts/Items/Item.h"

class ItemCraftData;

// A number of units of one product. Without a product the id is -1.
class EntityProduction : public ISerializable<JsonObject> {
public:
    int ID = -1;
    const ItemData* AsItem = nullptr;
    int Count = 0;

    EntityProduction() = default;
    EntityProduction(int id, int count);
    explicit EntityProduction(const ItemCraftData& recipe);

    SharedItem ToItem() const { return Item::Make(ID, Count); }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;
};
