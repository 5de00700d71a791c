/*
 * Declares an authored item whose count is an expression, evaluated when a stack is made from it.
 */
#pragma once

#include <vector>

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/Expression.h"

// An item whose count depends on the player.
struct ItemDynamic {
    int id = -1;
    // Without an authored count the expression is the constant 1.
    Expression Count{"1"};

    void Fields(FieldVisitor& fields);
    const ItemData* Data() const;
    SharedItem AsItem(const Expression::Arguments& arguments) const;
    static ItemList AsItems(const std::vector<ItemDynamic>& list, const Expression::Arguments& arguments);
};
