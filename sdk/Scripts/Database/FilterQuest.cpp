#include "sdk/Scripts/Database/FilterQuest.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Tools/Reflection.h"

void FilterSerializedGlobalData::Fields(FieldVisitor& fields) {
    FilterGlobalData::Fields(fields);
    fields("FieldName", FieldName);
}

void FilterQuestLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("Target", Target);
}

LooseValue FilterQuestLocalData::Value() const {
    auto* globals = dynamic_cast<FilterSerializedGlobalData*>(Globals.Get());
    return globals && Target ? Extensions::GetFieldValue(*Target, globals->FieldName) : LooseValue();
}
