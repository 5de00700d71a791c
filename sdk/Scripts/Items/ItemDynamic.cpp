/*
 * Turns authored ids and count expressions into ordinary stacks.
 */
#include "sdk/Scripts/Items/ItemDynamic.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemDatabase.h"

void ItemDynamic::Fields(FieldVisitor& fields) {
    fields("id", id)("Count", Count);
}

const ItemData* ItemDynamic::Data() const {
    return ItemDatabase::instance()->Item(id);
}

SharedItem ItemDynamic::AsItem(const Expression::Arguments& arguments) const {
    // The expression is evaluated at each call, so the stack is a new one with the count that
    // these arguments give now; it doesn't follow later changes of them.
    return Item::Make(id, Count.EvaluateToInt(arguments));
}

ItemList ItemDynamic::AsItems(const std::vector<ItemDynamic>& list, const Expression::Arguments& arguments) {
    ItemList items;
    for (const ItemDynamic& item : list) items.push_back(item.AsItem(arguments));
    return items;
}
