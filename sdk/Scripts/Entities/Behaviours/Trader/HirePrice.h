#pragma once

#include "sdk/Scripts/Items/ItemLight.h"

// For how long the trader can be hired, and for how much.
struct HirePrice {
    int Hours = 24;
    ItemLight Price;

    void Fields(FieldVisitor& fields);
};
