#include "sdk/Scripts/Localization/LocaleBase.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Localization/Language.h"

void LocaleBase::Fields(FieldVisitor& fields) {
    LanguageReciever::Fields(fields);
    fields("tag", _tag);
}

void LocaleBase::OnEnabled() {
    LanguageReciever::OnEnabled();
    Rewrite();
}

void LocaleBase::ChangedLanguage(LanguageCode) {
    Rewrite();
}

void LocaleBase::Localize(const std::string& key, const std::vector<std::string>& values) {
    _tag.tag = key;
    UpdateData(values);
}

void LocaleBase::UpdateData(const std::vector<std::string>& values) {
    data = values;
    Rewrite();
}

void LocaleBase::Rewrite() {
    if (_tag.IsAssigned()) Write();
}

std::string LocaleBase::LocalizedText() const {
    std::string text = Language::Get(_tag.tag);
    return data ? Text::Format(text, *data) : text;
}
