#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Localization/LanguageReciever.h"

class Label;
class WorldText;

// Keeps a label in the chosen language.
class UILocale : public LanguageReciever {
public:
    void Fields(FieldVisitor& fields) override;
    void OnEnable() override;
    void ChangedLanguage(LanguageCode code) override;

    const std::string& LocaleTag() const { return _tag; }
    void SetLocaleTag(const std::string& key);
    void Localize(const std::string& key, const std::vector<std::string>& values);
    void UpdateData(const std::vector<std::string>& values);

private:
    void Rewrite();

    std::string _tag;
    // The first letter becomes a capital.
    bool capital = false;
    std::vector<std::string> data;
    Ref<Label> _text;
};

// The same for a text in the world.
class TextMeshLocale : public LanguageReciever {
public:
    void Fields(FieldVisitor& fields) override;
    void OnEnable() override;
    void ChangedLanguage(LanguageCode code) override;

    const std::string& LocaleTag() const { return _tag; }
    void Localize(const std::string& key, const std::vector<std::string>& values);
    void UpdateData(const std::vector<std::string>& values);

private:
    void Rewrite();

    std::string _tag;
    std::vector<std::string> data;
    Ref<WorldText> _text;
};
