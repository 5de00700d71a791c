#include "sdk/Scripts/Database/FilterBase.h"

#include "engine/base/Fields.h"

void FilterData::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("Owner", Owner);
}

void FilterLocalData::Fields(FieldVisitor& fields) {
    FilterData::Fields(fields);
    fields("Globals", Globals);
}
