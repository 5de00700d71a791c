#include "sdk/Scripts/Tools/StringHashed.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"

void StringHashed::SetValue(std::string_view text) {
    value = text;
    hash = std::int32_t(Text::Hash(text));
}

std::int32_t StringHashed::Hash() const {
    if (hash == 0 && !value.empty()) hash = std::int32_t(Text::Hash(value));
    return hash;
}

void StringHashed::Fields(FieldVisitor& fields) {
    // That of the text which stood here before.
    hash = 0;
    fields("value", value)("hash", hash);
}
