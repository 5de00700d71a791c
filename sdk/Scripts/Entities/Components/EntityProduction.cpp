#include "sdk/Scripts/Entities/Components/EntityProduction.h"

#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

EntityProduction::EntityProduction(int id, int count)
    : ID(id), AsItem(id < 0 ? nullptr : ItemDatabase::instance()->Item(id)), Count(count) {}

EntityProduction::EntityProduction(const ItemCraftData& recipe)
    : ID(recipe.Product->id()), AsItem(recipe.Product->Data()), Count(recipe.Product->Count) {}

JsonObject EntityProduction::Serialize() {
    JsonObject data{{"i", ID}};
    if (Count > 0) data.Set("c", Count);
    return data;
}

void EntityProduction::Deserialize(const JsonObject& data) {
    ID = JSONHelper::Get(data, "i", -1);
    AsItem = ID < 0 ? nullptr : ItemDatabase::instance()->Item(ID);
    Count = JSONHelper::Get(data, "c", 0);
}
