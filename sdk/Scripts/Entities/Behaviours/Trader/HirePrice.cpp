/*
 * Lists the hours and the price of a hire offer for a FieldVisitor.
 */
#include "sdk/Scripts/Entities/Behaviours/Trader/HirePrice.h"

#include "engine/base/Fields.h"

void HirePrice::Fields(FieldVisitor& fields) {
    fields("Hours", Hours)("Price", Price);
}
