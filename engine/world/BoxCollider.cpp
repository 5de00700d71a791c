#include "engine/world/BoxCollider.h"

#include "engine/base/Fields.h"

void BoxCollider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("center", center)("size", size);
}
