#include "sdk/Scripts/Database/FilterDatabase.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"

void FilterDatabaseGlobalData::Fields(FieldVisitor& fields) {
    FilterGlobalData::Fields(fields);
    fields("Database", Database);
}

void FilterDatabaseLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("entries", entries);
}
