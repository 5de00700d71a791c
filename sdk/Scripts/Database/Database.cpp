#include "sdk/Scripts/Database/Database.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "sdk/Scripts/Database/DBComponentManager.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"

namespace {

// Many keep an array over all ids.
constexpr int highestID = 99'999;

}  // namespace

void Database::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("components", authoredComponents);
}

Database* Database::GetFirstInstance(const ClassInfo& exactClass) {
    Database* last = nullptr;
    for (Database* table : Content::All<Database>()) {
        if (&table->GetClass() == &exactClass) last = table;
    }
    return last;
}

DBComponentManager* Database::Components() {
    if (!components) {
        components = Create<DBComponentManager>();
        components->name = "components";
        DropMissing(authoredComponents);
        for (const Ref<iComponent>& component : authoredComponents) components->AddComponent(component.Get());
    }
    return components;
}

void Database::Teardown() {
    DestroyNow(components);
    DataAsset::Teardown();
}

const DatabaseEntry* Database::FindEntry(int id) const {
    return id >= 0 && id < int(sortedEntries.size()) ? sortedEntries[std::size_t(id)] : nullptr;
}

const DatabaseEntry* Database::FindEntry(std::string_view name) const {
    auto found = std::find_if(entries.begin(), entries.end(),
                              [name](const DatabaseEntry* row) { return row->name == name; });
    return found == entries.end() ? nullptr : *found;
}

const DatabaseEntry* Database::First() const {
    return entries.empty() ? nullptr : entries.front();
}

int Database::FindMaxID() const {
    int highest = 0;
    for (const DatabaseEntry* row : entries) highest = std::max(highest, row->id);
    return highest;
}

int Database::maxID() const {
    return std::max(int(sortedEntries.size()) - 1, 0);
}

std::vector<const DatabaseEntry*> Database::GetByCategory(std::uint8_t index) const {
    std::string key = GetCategory(index);
    std::vector<const DatabaseEntry*> found;
    std::copy_if(entries.begin(), entries.end(), std::back_inserter(found),
                 [&](const DatabaseEntry* row) { return row->GetCategoryKey() == key; });
    return found;
}

void Database::DropMissing(std::vector<Ref<iComponent>>& components) {
    std::erase_if(components, [](const Ref<iComponent>& component) { return !component; });
}

void Database::AfterLoad() {
    DataAsset::AfterLoad();
    DropMissing(authoredComponents);
    std::vector<DatabaseEntry*> rows;
    entries.clear();
    for (DataAsset* asset : Content::All(RowClass())) {
        auto* row = static_cast<DatabaseEntry*>(asset);
        row->SetOwner(this);
        rows.push_back(row);
        if (row->id >= 0 && row->id <= highestID) entries.push_back(row);
    }
    sortedEntries.assign(entries.empty() ? 0 : std::size_t(FindMaxID()) + 1, nullptr);
    auto idFault = [this](const DatabaseEntry* row, const std::string& message) {
        Content::Fault(
            *row, "\"" + row->name + "\" " + message + ". " + std::to_string(FindMaxID() + 1) + " is free");
    };
    for (const DatabaseEntry* row : rows) {
        if (row->id < 0 || row->id > highestID) {
            idFault(row, "needs an id from 0 to " + std::to_string(highestID));
            continue;
        }
        const DatabaseEntry*& slot = sortedEntries[std::size_t(row->id)];
        if (slot) {
            idFault(row, "has the id of \"" + slot->name + "\"");
        } else {
            slot = row;
        }
    }
    // Also of rows without an id, which others may name.
    for (DatabaseEntry* row : rows) {
        for (const std::string& name : row->StraySettings()) {
            Content::Fault(*row, "\"" + row->name + "\" has " + name + ", but its category " +
                                     row->GetCategoryKey() + " lacks that component");
        }
        row->SettingsList();
    }
}
