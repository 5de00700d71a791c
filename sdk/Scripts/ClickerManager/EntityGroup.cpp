/*
 * Adds the town's entities to the clicker group's fields and names the group after its first row
 * that isn't null.
 */
#include "sdk/Scripts/ClickerManager/EntityGroup.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"

void EntityGroup::Fields(FieldVisitor& fields) {
    ClickerGroup::Fields(fields);
    fields("Clickers", Clickers);
}

std::string EntityGroup::Autoname() const {
    for (const EntityData* row : Clickers) {
        if (row) return row->name;
    }
    return ClickerGroup::Autoname();
}
