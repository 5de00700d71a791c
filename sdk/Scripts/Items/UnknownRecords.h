#pragma once

#include <string_view>

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

// What a save holds of rows that the content lacks, as after a typo in a database file. It has no effect, and
// is written back as it was, so that it takes its place again when the row is back. Whoever reads records
// that name rows has one of these.
class UnknownRecords {
public:
    void Clear() { lists = nullptr; }
    // Of the list that the section has under this key.
    void Keep(std::string_view list, const LooseValue& record);
    // Reads stacks, and keeps those of unknown items.
    ItemList ReadItems(std::string_view list, const JsonArray& records);
    // The stacks that are kept so.
    ItemList Items(std::string_view list) const;
    // Behind what else the lists of the section hold. Nothing is added to an absent one.
    void WriteTo(JsonObject section) const;

private:
    JsonObject lists{nullptr};
};
