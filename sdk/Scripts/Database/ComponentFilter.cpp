#include "sdk/Scripts/Database/ComponentFilter.h"

#include "engine/base/Fields.h"

void ComponentFilterSettings::FilterWithData::Fields(FieldVisitor& fields) {
    fields("Filter", Filter)("Global", Global);
}

void ComponentFilterSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("CurrentFilters", CurrentFilters)("FilterDataLocal", FilterDataLocal);
}
