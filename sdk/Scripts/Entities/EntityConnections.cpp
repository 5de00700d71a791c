#include "sdk/Scripts/Entities/EntityConnections.h"

#include "engine/base/Log.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"

namespace {

const std::vector<Ref<iComponent>> nothing;

// Rows are brought in line with their category while content is read, before the tables are published.
template <class Table>
const Table* Published(const Table* published) {
    return published ? published : Database::GetFirstInstance<Table>();
}

}  // namespace

const std::vector<Ref<iComponent>>& EntityConnections::CategoryComponentList(EntityCategory category) {
    const EntityDatabase* table = Published<EntityDatabase>(EntityDatabase::instance());
    if (!table) {
        Log::Error("EntityDatabase not found!");
        return nothing;
    }
    const EntityDatabase::CategorySettings* settings = table->GetSettings(category);
    return settings ? settings->Components : nothing;
}

const std::vector<Ref<iComponent>>& EntityConnections::CategoryComponentList(ItemCategory category) {
    const ItemDatabase* table = Published<ItemDatabase>(ItemDatabase::instance());
    const ItemDatabase::CategorySettings* settings = table ? table->GetSettings(category) : nullptr;
    return settings ? settings->Components : nothing;
}
