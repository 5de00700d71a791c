#pragma once

#include <string>

#include "sdk/Scripts/Localization/LocaleBase.h"

class Label;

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
