#include "sdk/Scripts/Localization/LanguageTables.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/content/Content.h"

namespace {

using LanguageTables::Sheet;

struct Tables {
    bool areRead = false;
    std::vector<std::string> languages;
    std::map<LanguageCode, Sheet> sheets;
};

Static<Tables> tables;

// Texts may come escaped twice; the XML reader has undone the outer escapes.
std::string UnescapeXML(std::string text) {
    static constexpr std::pair<const char*, const char*> escapes[] = {
        {"&apos;", "'"}, {"&quot;", "\""}, {"&gt;", ">"}, {"&lt;", "<"}, {"&amp;", "&"}};
    for (auto [from, to] : escapes) text = Text::Replace(text, from, to);
    return text;
}

struct EntryReader : pugi::xml_tree_walker {
    EntryReader(const std::string& name, Sheet& sheet) : name(name), sheet(sheet) {}
    bool for_each(pugi::xml_node& node) override {
        if (std::string_view(node.name()) == "entry") {
            std::string text;
            for (const pugi::xml_node& part : node.children()) text += part.value();
            std::string key = node.first_attribute().value();
            // Whoever looks one up asks for it in small letters.
            if (key != Text::Lower(key)) Report(key, "needs small letters only, or nobody finds it");
            if (sheet.contains(key)) Report(key, "stands there twice");
            sheet[key] = UnescapeXML(Text::Trim(text));
        }
        return true;
    }
    void Report(const std::string& key, const char* fault) {
        Log::Error(name + ".txt: the text \"" + key + "\" " + fault);
    }
    const std::string& name;
    Sheet& sheet;
};

// A damaged table gives the entries in front of the damage. Answers whether it is whole.
bool ReadSheet(const std::string& name, Sheet& sheet) {
    std::optional<std::string> text = Content::Text(name);
    if (!text) return true;
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(text->data(), text->size());
    if (!result) {
        auto line = 1 + std::count(text->begin(), text->begin() + result.offset, '\n');
        Log::Error(name + ".txt:" + std::to_string(line) +
                   ": The texts are damaged here or above: " + result.description());
    }
    EntryReader reader(name, sheet);
    document.traverse(reader);
    return bool(result);
}

std::string MainResource(LanguageCode language) {
    return LanguageTables::Resource(NameOf(language), LanguageTables::mainSheet);
}

// A text that only one language lacks would only be missed by those who play in it.
void ReportGaps() {
    std::set<std::string> keys;
    for (const auto& [language, sheet] : tables.sheets) {
        for (const auto& [key, text] : sheet) keys.insert(key);
    }
    for (const auto& [language, sheet] : tables.sheets) {
        std::string missing;
        for (const std::string& key : keys) {
            if (!sheet.contains(key)) missing += " \"" + key + "\"";
        }
        if (missing.empty()) continue;
        Log::Error(MainResource(language) + ".txt lacks texts of another language:" + missing);
    }
}

void ReadAll() {
    if (std::exchange(tables.areRead, true)) return;
    bool areWhole = true;
    for (const EnumMember& member : enumMembers<LanguageCode>) {
        auto language = LanguageCode(member.value);
        if (!Content::HasText(MainResource(language))) continue;
        tables.languages.emplace_back(member.name);
        areWhole &= ReadSheet(MainResource(language), tables.sheets[language]);
    }
    if (areWhole) ReportGaps();
}

}  // namespace

std::string LanguageTables::Resource(std::string_view language, std::string_view title) {
    return "Languages/" + std::string(language) + "_" + std::string(title);
}

const std::vector<std::string>& LanguageTables::Languages() {
    ReadAll();
    return tables.languages;
}

const Sheet* LanguageTables::Find(LanguageCode language, std::string_view title) {
    ReadAll();
    auto sheet = title == mainSheet ? tables.sheets.find(language) : tables.sheets.end();
    return sheet == tables.sheets.end() ? nullptr : &sheet->second;
}

bool LanguageTables::Knows(std::string_view key) {
    ReadAll();
    auto has = [lower = Text::Lower(key)](const auto& entry) { return entry.second.contains(lower); };
    return tables.sheets.empty() || std::ranges::any_of(tables.sheets, has);
}

std::string LanguageTables::FindFault(const std::string& name) {
    std::string info = name + "_info";
    if (Knows(name) && Knows(info)) return {};
    return "\"" + name + "\" needs the texts \"" + name + "\" and \"" + info + "\" in each file of Languages";
}
