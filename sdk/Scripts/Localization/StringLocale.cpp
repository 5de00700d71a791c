#include "sdk/Scripts/Localization/StringLocale.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

std::string StringLocale::ToString() const {
    Pending("Language::Get");
    return tag;
}

void StringLocale::Fields(FieldVisitor& fields) {
    fields("tag", tag);
}
