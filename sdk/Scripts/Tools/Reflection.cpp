/*
 * Finds an authored field by its name and wraps its content in a loose value. GetFieldValue
 * searches the collected fields from the back, and Read turns the raw memory of the match into a
 * value according to the field's kind.
 */
#include "sdk/Scripts/Tools/Reflection.h"

#include <stdexcept>

#include "engine/base/ClassInfo.h"
#include "engine/base/Fields.h"

namespace {

// Nothing checks the type here; the caller must have made sure that the field really holds a T.
template <class T>
T Get(const void* field) {
    return *static_cast<const T*>(field);
}

LooseValue Read(const void* field, const FieldType& type) {
    switch (type.kind) {
        case FieldKind::Boolean:
            return Get<bool>(field);
        case FieldKind::Integer:
            return ReadWhole(field, type);
        case FieldKind::Real:
            // The width is kept, so a float stays a float and isn't later written with a double's
            // digits.
            return type.bytes == 4 ? LooseValue(Get<float>(field)) : LooseValue(Get<double>(field));
        case FieldKind::Text:
            return *static_cast<const std::string*>(field);
        case FieldKind::Enumeration:
            return {ReadWhole(field, type), *type.enumeration};
        case FieldKind::Link:
            return type.getLink(field);
        default:
            return {};
    }
}

}  // namespace

LooseValue Extensions::GetFieldValue(const Object& provider, std::string_view fieldName) {
    if (fieldName.empty()) throw std::invalid_argument("No field name specified.");
    // The collector wants a mutable object, but the fields are only read here.
    std::vector<FieldEntry> fields = CollectFields(const_cast<Object&>(provider));
    // A class's own fields come after those of its bases, and hide them.
    for (auto entry = fields.rbegin(); entry != fields.rend(); ++entry) {
        if (entry->name == fieldName) return Read(entry->field, *entry->type);
    }
    throw std::invalid_argument(provider.GetClass().name + " has no field \"" + std::string(fieldName) +
                                "\"");
}
