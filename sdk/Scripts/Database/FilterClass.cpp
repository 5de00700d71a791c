#include "sdk/Scripts/Database/FilterClass.h"

#include "engine/base/Fields.h"

void FilterClassLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("Type", Type);
}
