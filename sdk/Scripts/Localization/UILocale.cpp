#include "sdk/Scripts/Localization/UILocale.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/WorldText.h"
#include "sdk/Scripts/Localization/Language.h"

void UILocale::Fields(FieldVisitor& fields) {
    LanguageReciever::Fields(fields);
    fields("tag", _tag)("capital", capital);
}

void UILocale::OnEnable() {
    LanguageReciever::OnEnable();
    Rewrite();
}

void UILocale::ChangedLanguage(LanguageCode) {
    Rewrite();
}

void UILocale::SetLocaleTag(const std::string& key) {
    _tag = key;
    Rewrite();
}

void UILocale::Localize(const std::string& key, const std::vector<std::string>& values) {
    _tag = key;
    UpdateData(values);
}

void UILocale::UpdateData(const std::vector<std::string>& values) {
    data = values;
    Rewrite();
}

void UILocale::Rewrite() {
    if (_tag.empty()) return;
    if (!_text) _text = GetObject()->GetComponentInChildren<Label>();
    if (!_text) return;
    std::string text = Language::Get(_tag, data);
    _text->text = capital && data.empty() ? Text::Capitalise(text) : text;
}

void TextMeshLocale::Fields(FieldVisitor& fields) {
    LanguageReciever::Fields(fields);
    fields("tag", _tag);
}

void TextMeshLocale::OnEnable() {
    LanguageReciever::OnEnable();
    Rewrite();
}

void TextMeshLocale::ChangedLanguage(LanguageCode) {
    Rewrite();
}

void TextMeshLocale::Localize(const std::string& key, const std::vector<std::string>& values) {
    _tag = key;
    UpdateData(values);
}

void TextMeshLocale::UpdateData(const std::vector<std::string>& values) {
    data = values;
    Rewrite();
}

void TextMeshLocale::Rewrite() {
    if (_tag.empty()) return;
    if (!_text) _text = GetObject()->GetComponentInChildren<WorldText>();
    if (_text) _text->text = Language::Get(_tag, data);
}
