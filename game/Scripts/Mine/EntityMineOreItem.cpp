#include "game/Scripts/Mine/EntityMineOreItem.h"

#include "game/Scripts/Mine/EntityMineTile.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

EntityMine::OreItem::OreItem(const Tile& tile)
    : Owner(tile.Owner), X(tile.X), Y(tile.Y), Ore(tile.Ore), Container(tile.Ore->GetItems()) {}

JsonObject EntityMine::OreItem::Serialize() {
    JsonObject record{{"x", X}, {"y", Y}, {"o", Ore->id}};
    if (Ore->Type == EntityMineSettings::OreType::RewardType::Random) {
        record.Set("r", _ISerializeableHelpers::Serialize(Container));
        Unknown.WriteTo(record);
    }
    return record;
}

void EntityMine::OreItem::Deserialize(const JsonObject& record) {
    X = JSONHelper::Get(record, "x", 0);
    Y = JSONHelper::Get(record, "y", 0);
    Ore = Owner->Settings()->FindOre(JSONHelper::Get(record, "o", 0));
    if (!Ore) return;
    if (!record.ContainsKey("r")) {
        Container = Ore->GetItems();
        return;
    }
    Container = Unknown.ReadItems("r", JSONHelper::Get<JsonArray>(record, "r"));
}

std::string EntityMine::OreItem::ToString() const {
    return Ore->Name + " [" + std::to_string(X) + ", " + std::to_string(Y) + " (" + std::to_string(YLocal()) +
           ")]";
}
