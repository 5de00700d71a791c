#include "sdk/Examples/Database/UnitData.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void Stat::Fields(FieldVisitor& fields) {
    fields("identifier", identifier)("modifier", modifier)("amount", amount);
}
void UnitLevelData::Fields(FieldVisitor& fields) {
    fields("stats", stats);
}

void UnitData::Fields(FieldVisitor& fields) {
    DatabaseEntry::Fields(fields);
    fields("levels", levels)("appearance", appearance);
}
