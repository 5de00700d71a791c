#include "sdk/Examples/Database/ItemCraftData.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemData.h"

void ItemCraftData::Fields(FieldVisitor& fields) {
    fields("Item", Product)("Components", Components)("Time", Time)("Level", Level)("useDefault", useDefault);
}

void ItemCraftData::CopyFrom(const ItemCraftData& source) {
    if (&source == this) return;
    Product = source.Product->Clone();
    Time = source.Time;
    Level = source.Level;
    ItemList copies;
    for (const SharedItem& component : source.Components) copies.push_back(component->Clone());
    Components = std::move(copies);
}

void ItemCraftData::CopyFrom(const ItemData* row) {
    if (row) CopyFrom(*row->Recipe());
}

void ItemCraftData::CopyFrom(const Item* stack) {
    if (stack) CopyFrom(stack->Data());
}

void ItemCraftData::SetUseDefault(bool value) {
    if (useDefault && !value) CopyFrom(Product.get());
    useDefault = value;
}

void ItemCraftData::Refresh() {
    if (useDefault) CopyFrom(Product.get());
}
