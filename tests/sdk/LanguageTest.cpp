/*
 * Checks how texts are looked up, filled in and switched between languages, using small tables in
 * a folder of the test. The fixture writes the files before it opens the folder and resets the
 * statics, so nothing of an earlier test is left. Tables are read when a text is first asked for,
 * so a test can still replace one before that.
 */
#include "sdk/Scripts/Localization/Language.h"

#include <doctest/doctest.h>

#include "engine/base/LogWatch.h"
#include "engine/base/Static.h"
#include "engine/content/Content.h"
#include "engine/device/WholeFile.h"
#include "sdk/Scripts/Localization/LanguageReciever.h"
#include "sdk/Scripts/Localization/LocalizationSettings.h"
#include "tests/TestProfile.h"
#include "tests/TestScene.h"

namespace {

struct Listener : LanguageReciever {
    LanguageCode heard = LanguageCode::N;
    void ChangedLanguage(LanguageCode code) override { heard = code; }
};

// A content folder with texts in two languages.
struct Fixture : TestProfile, TestScene {
    Fixture() {
        Write("EN", R"(<table><entry name="level_needed">Level {1} of {0}</entry>
            <part><entry name="deep">  a &amp;lt; b </entry></part></table>)");
        // The table breaks off within its second entry, while the first one is whole.
        Write("PT_BR", R"(<table><entry name="deep">fundo</entry><entry name="lost)");
        WholeFile::Write(folder + "/settings.town",
                         "LocalizationSettings _LocalizationSettings\n    useSystemLanguagePerDefault no\n");
        Classes::Add<LocalizationSettings, DataAsset>();
        Content::Clear();
        Content::Open(folder);
        Statics::Reset();
        watch = Log::Watch([this](LogType, std::string_view line) { log += std::string(line) + "\n"; }, true);
    }
    ~Fixture() {
        Content::Clear();
        Statics::Reset();
    }
    void Write(const std::string& language, const char* text) {
        WholeFile::Write(folder + "/Languages/" + language + "_Google Sheets.txt", text);
    }

    // Members are destroyed in reverse order, so the watch is released before the string its
    // callback writes to.
    std::string log;
    std::shared_ptr<void> watch;
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "texts are found by key in any letter case, with their values filled in") {
    // The value put in for {0} looks like a placeholder itself and must not be filled in again.
    CHECK(Language::Get("Level_needed", {"{1}", "7"}) == "Level 7 of {1}");
    // The text is escaped twice in the table, and the blanks around it are dropped.
    CHECK(Language::Get("deep") == "a < b");
    // A missing text comes back as its marked key in small letters, followed by the values.
    CHECK(Language::Get("NOTIF_I", {"1", "2"}) == "#!#notif_i#!#, 1, 2");
    CHECK(Language::Has("LEVEL_NEEDED"));
}

TEST_CASE_FIXTURE(Fixture, "what one language lacks or spells so that nobody finds it is reported at once") {
    Write("PT_BR", R"(<table><entry name="Deep">fundo</entry></table>)");
    Language::Get("deep");
    CHECK(log.find("PT_BR_Google Sheets.txt: the text \"Deep\" needs small letters") != std::string::npos);
    CHECK(log.find("PT_BR_Google Sheets.txt lacks texts of another language: \"deep\" \"level_needed\"") !=
          std::string::npos);
    log.clear();
    // The first request already reported on both languages, so the switch adds nothing.
    Language::SwitchLanguage(LanguageCode::PT_BR);
    CHECK(log.empty());
}

TEST_CASE_FIXTURE(Fixture,
                  "a switch tells every enabled receiver, and a damaged table keeps what stands before it") {
    auto* listener = scene->AddObject("a")->AddComponent<Listener>();
    CHECK(Language::SwitchLanguage(LanguageCode::PT_BR));
    CHECK(listener->heard == LanguageCode::PT_BR);
    CHECK(Language::Get("deep") == "fundo");
    CHECK(log.find("damaged") != std::string::npos);

    // Without a table for the language the switch fails and the current one stays.
    CHECK(!Language::SwitchLanguage("FR"));
    CHECK(Language::CurrentLanguage() == LanguageCode::PT_BR);
    // The reset forgets the language in memory, so it has to come back from where the switch
    // stored it.
    Statics::Reset();
    CHECK(Language::CurrentLanguage() == LanguageCode::PT_BR);
}
