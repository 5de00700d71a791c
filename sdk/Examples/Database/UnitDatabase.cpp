#include "sdk/Examples/Database/UnitDatabase.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Database/DataManager.h"

Ref<UnitDatabase> UnitDatabase::instance() {
    return DataManager::units();
}

const UnitData* UnitDatabase::Item(int id) const {
    return static_cast<const UnitData*>(FindEntry(id));
}

void IdPropertyExample::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("id", id);
}

void IdPropertyExample::Start() {
    if (const UnitData* unit = UnitDatabase::instance()->Item(id)) Log::Info(unit->name);
}
