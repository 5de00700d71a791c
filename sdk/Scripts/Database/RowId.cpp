#include "sdk/Scripts/Database/RowId.h"

#include <algorithm>

#include "engine/content/Content.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"

std::string FindRowFault(const ClassInfo& rows, int id) {
    auto isMeant = [id](DataAsset* row) { return static_cast<DatabaseEntry*>(row)->id == id; };
    if (id <= 0 || std::ranges::any_of(Content::All(rows), isMeant)) return {};
    return "There is no " + rows.name + " with the id " + std::to_string(id);
}
