#include "engine/view/SortingGroup.h"

#include "engine/base/Fields.h"

void SortingGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sortingLayer", sortingLayer)("sortingOrder", sortingOrder);
}
