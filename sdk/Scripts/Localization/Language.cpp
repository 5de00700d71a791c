#include "sdk/Scripts/Localization/Language.h"

#include <unordered_map>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/content/Content.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Localization/LanguageTables.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

struct State {
    bool isInitialized = false;
    LocalizationSettings* settings = nullptr;
    LanguageCode current = LanguageCode::N;
};

Static<State> state;

void DoSwitch(LanguageCode code) {
    Preferences::SetText("Language", NameOf(code));
    state.current = code;
    LanguageReciever::OnChangedLanguage(code);
}

bool IsAvailable(std::string_view name) {
    return Extensions::Contains(LanguageTables::Languages(), std::string(name));
}

LanguageCode DeviceLanguage() {
    const DeviceInfo& device = DeviceInfo::Get();
    LanguageCode code = Language::LanguageNameToCode(device.language);
    if (code != LanguageCode::N || device.culture == "iv") return code;
    return LocalizationSettings::GetLanguageEnum(device.culture);
}

void Initialize() {
    if (state.isInitialized) return;
    state.isInitialized = true;
    state.settings = Content::Find<LocalizationSettings>("_LocalizationSettings");
    if (!state.settings) {
        Log::Error("The language settings are missing");
        state.settings = Create<LocalizationSettings>();
    }
    std::string chosen = Preferences::GetText("Language");
    if (!chosen.empty() && IsAvailable(chosen)) {
        Language::SwitchLanguage(chosen);
        return;
    }
    LanguageCode code = LocalizationSettings::GetLanguageEnum(state.settings->defaultLangCode);
    if (state.settings->useSystemLanguagePerDefault) {
        LanguageCode device = DeviceLanguage();
        if (IsAvailable(NameOf(device))) {
            code = device;
        } else if (device == LanguageCode::EN && IsAvailable("EN_GB")) {
            code = LanguageCode::EN_GB;
        } else if (device == LanguageCode::PT && IsAvailable("PT_BR")) {
            code = LanguageCode::PT_BR;
        }
    }
    Language::SwitchLanguage(code);
}

}  // namespace

void LocalizationSettings::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("useSystemLanguagePerDefault", useSystemLanguagePerDefault)("defaultLangCode", defaultLangCode);
}

LanguageCode LocalizationSettings::GetLanguageEnum(const std::string& name) {
    std::string upper = Text::Upper(name);
    if (auto value = EnumTypeOf<LanguageCode>().ValueOf(upper)) return LanguageCode(*value);
    Log::Error("ERORR: There is no language: [" + upper + "]");
    return LanguageCode::EN;
}

LocalizationSettings& Language::settings() {
    Initialize();
    return *state.settings;
}

const std::vector<std::string>& Language::availableLanguages() {
    Initialize();
    return LanguageTables::Languages();
}

LanguageCode Language::CurrentLanguage() {
    Initialize();
    return state.current;
}

bool Language::SwitchLanguage(LanguageCode code) {
    Initialize();
    std::string name(NameOf(code));
    if (IsAvailable(name)) {
        DoSwitch(code);
        return true;
    }
    Log::Error("Could not switch from language " + std::string(NameOf(state.current)) + " to " + name);
    if (state.current != LanguageCode::N) return false;
    const std::vector<std::string>& available = LanguageTables::Languages();
    if (available.empty()) {
        Log::Error("Please verify that you have the file: Resources/Languages/" + name);
    } else {
        const std::string& first = available.front();
        DoSwitch(LocalizationSettings::GetLanguageEnum(first));
        Log::Error("Switched to " + first + " instead");
    }
    return false;
}

bool Language::SwitchLanguage(const std::string& name) {
    return SwitchLanguage(LocalizationSettings::GetLanguageEnum(name));
}

std::string Language::Get(std::string_view key, const std::vector<std::string>& values) {
    return GetFrom(key, LanguageTables::mainSheet, values);
}

std::string Language::GetFrom(std::string_view key, std::string_view sheetTitle,
                              const std::vector<std::string>& values) {
    Initialize();
    std::string lower = Text::Lower(key);
    const LanguageTables::Sheet* sheet = LanguageTables::Find(state.current, sheetTitle);
    if (!sheet) {
        Log::Error("The sheet with title \"" + std::string(sheetTitle) + "\" does not exist!");
        return "";
    }
    auto found = sheet->find(lower);
    if (found != sheet->end()) return Text::Format(found->second, values);
    std::string marker = "#!#" + lower + "#!#";
    for (const std::string& value : values) marker += ", " + value;
    return marker;
}

bool Language::Has(std::string_view key) {
    return Has(key, LanguageTables::mainSheet);
}

bool Language::Has(std::string_view key, std::string_view sheetTitle) {
    Initialize();
    const LanguageTables::Sheet* sheet = LanguageTables::Find(state.current, sheetTitle);
    return sheet && sheet->contains(Text::Lower(key));
}

bool Language::HasLanguageFile(const std::string& language, const std::string& sheetTitle) {
    return Content::HasText(LanguageTables::Resource(language, sheetTitle));
}

std::string Language::GetLanguageFileContents(const std::string& sheetTitle) {
    Initialize();
    return Content::Text(LanguageTables::Resource(NameOf(state.current), sheetTitle)).value_or("");
}

LanguageCode Language::LanguageNameToCode(std::string_view systemLanguage) {
    using enum LanguageCode;
    static const std::unordered_map<std::string_view, LanguageCode> codes{
        {"Afrikaans", AF},  {"Arabic", AR},        {"Basque", EU},   {"Belarusian", BE}, {"Bulgarian", BG},
        {"Catalan", CA},    {"Chinese", ZH},       {"Czech", CS},    {"Danish", DA},     {"Dutch", NL},
        {"English", EN},    {"Estonian", ET},      {"Faroese", FO},  {"Finnish", FI},    {"French", FR},
        {"German", DE},     {"Greek", EL},         {"Hebrew", HE},   {"Hungarian", HU},  {"Icelandic", IS},
        {"Indonesian", ID}, {"Italian", IT},       {"Japanese", JA}, {"Korean", KO},     {"Latvian", LV},
        {"Lithuanian", LT}, {"Norwegian", NO},     {"Polish", PL},   {"Portuguese", PT}, {"Romanian", RO},
        {"Russian", RU},    {"SerboCroatian", SH}, {"Slovak", SK},   {"Slovenian", SL},  {"Spanish", ES},
        {"Swedish", SV},    {"Thai", TH},          {"Turkish", TR},  {"Ukrainian", UK},  {"Vietnamese", VI}};
    auto found = codes.find(systemLanguage);
    return found == codes.end() ? N : found->second;
}

DataAsset* Language::GetAsset(const std::string& name) {
    Initialize();
    return Content::Find<DataAsset>("Languages/Assets/" + std::string(NameOf(state.current)) + "/" + name);
}

void Language::SendMonoMessage(std::string_view method, const std::vector<CallArgument>& arguments) {
    if (arguments.size() > 1) Log::Error("We cannot pass more than one argument currently!");
    CallArgument argument = arguments.size() == 1 ? arguments[0] : CallArgument();
    std::vector<Ref<SceneObject>> receivers;
    for (const Ref<Scene>& scene : Scenes::Loaded()) {
        receivers.insert(receivers.end(), scene->Roots().begin(), scene->Roots().end());
    }
    for (std::size_t i = 0; i < receivers.size(); ++i) {
        Ref<SceneObject> object = receivers[i];
        if (!object || !object->IsActive()) continue;
        object->CallByName(method, argument);
        if (object) receivers.insert(receivers.end(), object->Children().begin(), object->Children().end());
    }
}
