#include "sdk/Scripts/Entities/Components/EntityProduction.h"

#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Tools/Clocks.h"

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

EntityJob::EntityJob(int id, int count, std::int64_t endingTime)
    : EntityProduction(id, count), endingTime(endingTime), Length(int(endingTime - Clocks::time)) {}

int EntityJob::Timer() const {
    return int(endingTime - Clocks::time);
}
bool EntityJob::IsDone() const {
    return Clocks::time >= endingTime;
}

bool EntityJob::IsOverlong() const {
    return Length >= 0 && endingTime > Clocks::time + Length;
}

JsonObject EntityJob::Serialize() {
    JsonObject data = EntityProduction::Serialize();
    data.Set("t", endingTime);
    data.Set("l", Length);
    return data;
}

void EntityJob::Deserialize(const JsonObject& data) {
    EntityProduction::Deserialize(data);
    endingTime = JSONHelper::Get(data, "t", Clocks::time);
    Length = JSONHelper::Get(data, "l", -1);
}
