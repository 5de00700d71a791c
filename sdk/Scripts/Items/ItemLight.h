#pragma once

#include "sdk/Scripts/Items/Item.h"

// An authored amount that becomes one and the same stack for everybody who asks.
class ItemLight {
public:
    const ItemData* item = nullptr;
    int Count = 0;

    void Fields(FieldVisitor& fields);
    const SharedItem& AsItem() const;
    static ItemList AsItems(const std::vector<ItemLight>& items);

private:
    mutable SharedItem asItem;
};
