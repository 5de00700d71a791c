#include "sdk/Scripts/Units/UnitPathMono.h"

void UnitPathMono::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Path", Path)("DefaultPositions", DefaultPositions);
}
