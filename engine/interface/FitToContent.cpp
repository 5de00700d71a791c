#include "engine/interface/FitToContent.h"

#include "engine/base/Fields.h"

void FitToContent::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("horizontal", horizontal)("vertical", vertical);
}
