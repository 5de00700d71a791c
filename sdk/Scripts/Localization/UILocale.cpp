#include "sdk/Scripts/Localization/UILocale.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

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
