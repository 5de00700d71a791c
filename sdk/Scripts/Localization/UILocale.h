#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class Label;
class WorldText;

// Keeps a text in the chosen language. Derived classes write it where it is seen.
class LocaleBase : public LanguageReciever {
public:
    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void ChangedLanguage(LanguageCode code) override;

    const std::string& LocaleTag() const { return _tag.tag; }
    void Localize(const std::string& key, const std::vector<std::string>& values);
    void UpdateData(const std::vector<std::string>& values);

protected:
    void Rewrite();
    virtual void Write() = 0;
    std::string LocalizedText() const;

    StringLocale _tag;
    // What the placeholders stand for; none until somebody gives some.
    std::optional<std::vector<std::string>> data;
};

// For a label of the interface.
class UILocale : public LocaleBase {
public:
    void Fields(FieldVisitor& fields) override;
    void SetLocaleTag(const std::string& key);

protected:
    void Write() override;

private:
    // The first letter of a text without values becomes a capital.
    bool capital = false;
    Ref<Label> _text;
};

// For a text in the world.
class TextMeshLocale : public LocaleBase {
protected:
    void Write() override;

private:
    Ref<WorldText> _text;
};
