#include "engine/interface/LayoutElement.h"

#include "engine/base/Fields.h"

void LayoutElement::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("preferred", preferred)("flexible", flexible)("staysFree", staysFree);
}
