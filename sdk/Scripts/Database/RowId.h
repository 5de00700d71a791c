#pragma once

#include <string>

#include "engine/base/ClassInfo.h"
#include "engine/base/Fields.h"

// What is wrong with the id of a row of this class; empty for nothing, and for ids below 1, which mean none.
std::string FindRowFault(const ClassInfo& rows, int id);

// An authored field that names another row by its id.
template <class Row>
struct RowId {
    int id = 0;

    RowId(int id = 0) : id(id) {}
    operator int() const { return id; }

    void Fields(FieldVisitor& fields) { fields("id", id); }
    std::string FindFault() const { return FindRowFault(ClassInfo::Of<Row>(), id); }
};
