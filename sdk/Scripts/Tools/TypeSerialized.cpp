#include "sdk/Scripts/Tools/TypeSerialized.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Fields.h"

const ClassInfo* TypeSerialized::Type() const {
    return typeName.empty() ? type : Classes::Find(typeName);
}

std::string TypeSerialized::ToString() const {
    const ClassInfo* named = Type();
    return named ? named->name : std::string();
}

std::string TypeSerialized::FindFault() const {
    return typeName.empty() || Type() ? "" : "There is no class \"" + typeName + "\"";
}

void TypeSerialized::Fields(FieldVisitor& fields) {
    if (typeName.empty() && type) typeName = type->name;
    fields("typeName", typeName);
}
