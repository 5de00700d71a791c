#include "game/Scripts/CityBillboard/CityBillboard.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/view/WorldText.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {

constexpr const char* key = "cityname";
// Longer names are broken into lines of about this length.
constexpr int shortName = 7;
// Letters in a line, and lines, that the board has room for when their size is 1.
constexpr float boardWidth = 2, boardHeight = 0.6f;

int CountLetters(std::string_view text) {
    int count = 0;
    for (std::size_t position = 0; position < text.size(); ++count) Text::NextCharacter(text, position);
    return count;
}

}  // namespace

void CityBillboard::Fields(FieldVisitor& fields) {
    LanguageReciever::Fields(fields);
    fields("text", text)("DefaultCharacterSize", DefaultCharacterSize)("MaxCharacterSize", MaxCharacterSize);
}

void CityBillboard::OnWake() {
    current.TakeLatest(this);
    PlayerData::SerializationSubscribe<JsonObject>(key, &CityBillboard::Serialize,
                                                   &CityBillboard::Deserialize);
    Deserialize(nullptr, PlayerData::Get<JsonObject>(key, false, Player::Active()));
    SetNameForBillboard();
}

std::string CityBillboard::CityName() {
    return IsDefaultName() ? Language::Get("city_name") : _cityName;
}

JsonObject CityBillboard::Serialize(Player*) {
    return {{key, std::string(_cityName)}};
}

void CityBillboard::Deserialize(Player*, const JsonObject& json) {
    _cityName = json ? Extensions::Cast<std::string>(json.Item(key)) : "";
}

void CityBillboard::ChangedLanguage(LanguageCode) {
    if (IsDefaultName()) SetNameForBillboard();
}

void CityBillboard::SetCityName(const std::string& name) {
    if (Text::Replace(name, " ", "").empty()) return;
    _cityName = name;
    OnNameChanged(name);
    SetNameForBillboard();
}

void CityBillboard::SetNameForBillboard() {
    const std::string name = CityName();
    float largest = MaxCharacterSize;
    text->text = name;
    if (CountLetters(name) > shortName && name.find(' ') != std::string::npos) {
        std::vector<std::string> words = Text::Split(name, ' ');
        largest = DefaultCharacterSize;
        text->text = words.size() == 2 ? Text::Join(words, "\r\n") : SplitString(words, shortName + 1);
    }
    std::vector<std::string> lines = Text::Split(text->text, '\n');
    int longest = 1;
    for (const std::string& line : lines) longest = std::max(longest, CountLetters(Text::Trimmed(line)));
    text->size = std::min({largest, boardWidth / float(longest), boardHeight / float(lines.size())});
    OnNameLoad(name);
}

std::string CityBillboard::SplitString(const std::vector<std::string>& words, int max) {
    std::string lines;
    int length = 0;
    for (const std::string& word : words) {
        int letters = CountLetters(word);
        if (length + letters > max) {
            lines += "\r\n";
            length = 0;
        }
        lines += word + " ";
        length += letters + 1;
    }
    return lines;
}
