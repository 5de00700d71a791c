#pragma once

#include <string>

class ClassInfo;
class FieldVisitor;

// Names a class of the program in authored data. Converts from and to the class, so two of them are equal
// when they name the same class, or none.
class TypeSerialized {
public:
    TypeSerialized() = default;
    TypeSerialized(const ClassInfo* type) : type(type) {}
    TypeSerialized(const ClassInfo& type) : type(&type) {}

    // None when the stored name is that of no class.
    const ClassInfo* Type() const;
    operator const ClassInfo*() const { return Type(); }
    // The class's name, empty without a class.
    std::string ToString() const;

    void Fields(FieldVisitor& fields);
    // A stored name that no class has.
    std::string FindFault() const;

private:
    const ClassInfo* type = nullptr;
    // As stored; it then decides, for the class may be registered later than the data is read.
    std::string typeName;
};
