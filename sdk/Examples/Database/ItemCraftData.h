#pragma once

#include "sdk/Scripts/Items/Item.h"

// A recipe: what is made of what, how long it takes and from which level it is open.
class ItemCraftData {
public:
    SharedItem Product = ::Item::Make(0, 1);
    ItemList Components;
    // Whole seconds; a negative time hides the recipe from producer queries.
    int Time = 0;
    int Level = 1;

    ItemCraftData() = default;
    explicit ItemCraftData(const ItemData* row) { CopyFrom(row); }
    ItemCraftData(const ItemCraftData& other) { CopyFrom(other); }
    ItemCraftData& operator=(const ItemCraftData&) = delete;

    void Fields(FieldVisitor& fields);

    // Copies hold stacks of their own.
    void CopyFrom(const ItemCraftData& source);
    void CopyFrom(const ItemData* row);
    void CopyFrom(const Item* stack);

    // Whether it mirrors the product's own recipe. Ending that starts from a copy of it.
    bool UseDefault() const { return useDefault; }
    void SetUseDefault(bool value);
    void Refresh();

private:
    bool useDefault = false;
};
