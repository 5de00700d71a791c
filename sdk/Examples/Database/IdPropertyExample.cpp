#include "sdk/Examples/Database/IdPropertyExample.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Examples/Database/UnitData.h"
#include "sdk/Examples/Database/UnitDatabase.h"

void IdPropertyExample::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("id", id);
}

void IdPropertyExample::Start() {
    if (const UnitData* unit = UnitDatabase::instance()->Item(id)) Log::Info(unit->name);
}
