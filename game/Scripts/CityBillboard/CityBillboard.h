#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Player;
class WorldText;

// The sign with the town's name, which the player chooses.
class CityBillboard : public LanguageReciever {
public:
    // With the name that is shown now.
    inline static Static<Event<const std::string&>> OnNameLoad;
    // The player has chosen another one.
    inline static Static<Event<const std::string&>> OnNameChanged;

    Ref<WorldText> text;
    // Of letters in names of several lines, and the most in names of one.
    float DefaultCharacterSize = 0.12f;
    float MaxCharacterSize = 0.25f;

    static Ref<CityBillboard> instance() { return current; }
    static std::string CityName();
    static bool IsDefaultName() { return _cityName.empty(); }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void ChangedLanguage(LanguageCode code) override;
    // Blanks alone are no name.
    void SetCityName(const std::string& name);
    // On lines of about so many letters.
    static std::string SplitString(const std::vector<std::string>& words, int max);

private:
    void SetNameForBillboard();
    static JsonObject Serialize(Player*);
    static void Deserialize(Player*, const JsonObject& json);

    inline static Instance<CityBillboard> current;
    // Empty until the player has chosen.
    inline static Static<std::string> _cityName;
};
