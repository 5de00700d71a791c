#include "sdk/Scripts/Localization/UILocale.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/WorldText.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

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

void UILocale::Fields(FieldVisitor& fields) {
    LocaleBase::Fields(fields);
    fields("capital", capital);
}

void UILocale::SetLocaleTag(const std::string& key) {
    _tag.tag = key;
    Rewrite();
}

void UILocale::Write() {
    if (!_text) _text = GetObject()->GetComponentInChildren<Label>();
    if (_text) _text->text = capital && !data ? Extensions::CapitalLocalize(_tag.tag) : LocalizedText();
}

void TextMeshLocale::Write() {
    if (!_text) _text = GetObject()->GetComponentInChildren<WorldText>();
    if (_text) _text->text = LocalizedText();
}
