/*
 * Makes a shared stack from an authored item and count.
 */
#include "sdk/Scripts/Items/ItemLight.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemData.h"

void ItemLight::Fields(FieldVisitor& fields) {
    fields("item", item)("count", Count);
}

const SharedItem& ItemLight::AsItem() const {
    // Made once and then kept, so later changes of item or Count don't reach it, while a change of
    // the stack shows for everybody who holds it.
    if (!asItem) asItem = Item::Make(item, Count);
    return asItem;
}

ItemList ItemLight::AsItems(const std::vector<ItemLight>& items) {
    ItemList stacks;
    for (const ItemLight& item : items) stacks.push_back(item.AsItem());
    return stacks;
}
