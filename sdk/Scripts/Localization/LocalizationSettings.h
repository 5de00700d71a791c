#pragma once

#include "engine/content/DataAsset.h"
#include "sdk/Scripts/Localization/LanguageCode.h"

// The authored settings of the language service, an asset of the name "_LocalizationSettings".
class LocalizationSettings : public DataAsset {
public:
    // Whether a first start picks the device's language.
    bool useSystemLanguagePerDefault = true;
    std::string defaultLangCode = "EN";

    void Fields(FieldVisitor& fields) override;

    // English, with an error in the log, for a name that is no language.
    static LanguageCode GetLanguageEnum(const std::string& name);
};
