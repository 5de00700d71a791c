#include "engine/interface/LayoutGroup.h"

#include "engine/base/Fields.h"

void LayoutGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("padding", padding)("alignment", alignment);
}

float LayoutGroup::Offset(LayoutAlignment alignment, float room) {
    return alignment == LayoutAlignment::Start ? 0 : alignment == LayoutAlignment::Center ? room / 2 : room;
}
