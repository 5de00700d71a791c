#include "game/Scripts/Drops/DropSetting.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"

void DropSetting::ItemDropSetting::Fields(FieldVisitor& fields) {
    fields("Item", Item)("Chance", Chance);
}

void DropSetting::Fields(FieldVisitor& fields) {
    fields("Key", Key)("Chance", Chance)("CustomChance", CustomChance)("UseDefaults", UseDefaults);
    fields("Items", Items)("Mode", Mode);
}

int DropSetting::ChanceSum() const {
    int sum = 0;
    for (const ItemDropSetting& item : Items) sum += item.Chance;
    return sum;
}

SharedItem DropSetting::GetRandomItem() const {
    int sum = ChanceSum();
    if (sum == 0) return nullptr;
    int drawn = Random::Range(1, sum + 1);
    for (const ItemDropSetting& item : Items) {
        drawn -= item.Chance;
        if (drawn <= 0) return item.Item;
    }
    return nullptr;
}

ItemList DropSetting::GetAllItems() const {
    ItemList all;
    for (const ItemDropSetting& item : Items) all.push_back(item.Item);
    return all;
}

bool DropSetting::Contains(const ItemData* item) const {
    return std::any_of(Items.begin(), Items.end(),
                       [item](const ItemDropSetting& own) { return own.Item && own.Item->Data() == item; });
}

int DropSetting::Weight(const ItemData* item) const {
    int weight = 0;
    for (const ItemDropSetting& own : Items) {
        if (own.Item && own.Item->Data() == item) weight += own.Chance;
    }
    return weight;
}

float DropSetting::Share(const ItemData* item) const {
    int sum = ChanceSum();
    return sum > 0 ? float(Weight(item)) / float(sum) : 0;
}
