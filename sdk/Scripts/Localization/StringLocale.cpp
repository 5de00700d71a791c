#include "sdk/Scripts/Localization/StringLocale.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/LanguageTables.h"

std::string StringLocale::ToString() const {
    return tag.empty() ? std::string() : Language::Get(tag);
}

void StringLocale::Fields(FieldVisitor& fields) {
    fields("tag", tag);
}

std::string StringLocale::FindFault() const {
    return tag.empty() || LanguageTables::Knows(tag) ? "" : "There is no text \"" + tag + "\"";
}
