/*
 * Checks how labels get their fonts and sizes in a running scene. A language swap goes through a
 * table of replacements and starts from the label's original font, not from the one now shown.
 * Size normalizing picks from a list per font, and the precache groups the labels below an object
 * by what they use.
 */
#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "sdk/FontSwapper/LanguageFontSwapper.h"
#include "sdk/FontSwapper/LanguageFontSwapperSettings.h"
#include "sdk/Scripts/GUI/FontPrecache.h"
#include "sdk/Scripts/GUI/FontSizeSettings.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

// The profile base comes first, so it is set up before the game and outlives it.
struct Fonts : TestProfile, TestGame {
    Label* Add(const char* font, float size) {
        auto* label = Scenes::Active()->AddObject("label")->AddComponent<Label>();
        label->font = font;
        label->fontSize = size;
        return label;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Fonts, "a language brings its fonts, and leaving it brings the old ones back") {
    auto* settings = Create<SceneObject>("settings");
    auto* table = settings->AddComponent<LanguageFontSwapperSettings>();
    // The third value scales the size. The rule from B to C must not be applied on top of the one
    // from A to B.
    table->swappers = {{LanguageCode::RU, {{"A", "B", 0.9f}, {"B", "C"}}},
                       {LanguageCode::DE, {{"A", "C", 2}}}};
    Scenes::Active()->Add(settings);
    Label* label = Add("A", 31);
    Label* other = Add("D", 20);
    auto* swapper = label->GetObject()->AddComponent<LanguageFontSwapper>();
    // An empty target has to be skipped, and the font of other has no rule, so it stays as it is.
    swapper->possibleTargets = {label, nullptr, other};

    auto check = [](Label* of, const char* font, float size) {
        CHECK(of->font == font);
        CHECK(of->fontSize == size);
    };
    swapper->ChangedLanguage(LanguageCode::RU);
    // 31 * 0.9 = 27.9, cut down to 27.
    check(label, "B", 27);
    // A copy made meanwhile knows its own font, too.
    SceneObject* copy = Scenes::Active()->Add(label->GetObject()->Copy());
    // The label shows B at 27 when it is copied, yet the copy has the original A at 31.
    check(copy->GetComponent<Label>(), "A", 31);
    swapper->ChangedLanguage(LanguageCode::DE);
    // Both the rule and the size start from the original: A leads to C, and 31 * 2 = 62, not 27 *
    // 2.
    check(label, "C", 62);
    // EN has no entry in the table, which means the original fonts.
    swapper->ChangedLanguage(LanguageCode::EN);
    check(label, "A", 31);
    check(other, "D", 20);
}

TEST_CASE_FIXTURE(Fonts, "texts take the nearest size that their font may have") {
    auto* sizes = Scenes::Active()->AddObject("sizes")->AddComponent<FontSizeSettings>();
    sizes->Settings = {{"A", {20, 24, 28}}, {"B", {}}};
    struct Size {
        const char* font;
        float before, after;
    };
    // 26 is as far from 24 as from 28, and the smaller one wins. Sizes outside the list go to its
    // nearest end. An empty list, as for B, or no entry, as for C, leaves the size alone.
    for (Size size : {Size{"A", 26, 24}, {"A", 40, 28}, {"A", 3, 20}, {"B", 26, 26}, {"C", 26, 26}}) {
        Label* label = Add(size.font, size.before);
        FontSizeSettings::Instance()->Normalize(*label);
        CHECK(label->fontSize == size.after);
    }
    // Another one may take its place.
    sizes->SetEnabled(false);
    CHECK(FontSizeSettings::Instance() == nullptr);
}

TEST_CASE_FIXTURE(Fonts, "the fonts below an object are found once each, in their order") {
    auto* object = Create<SceneObject>("interface");
    for (float size : {30.0f, 20.0f, 30.0f}) {
        Label* label = Add("", size);
        label->GetObject()->SetParent(object);
    }
    Scenes::Active()->Add(object);
    auto* cache = object->AddComponent<FontPrecache>();
    // The two labels of size 30 share one entry, and the smaller size comes first although it was
    // added second. REQUIRE stops here if the entries indexed below don't exist.
    REQUIRE(cache->fontsUsed.size() == 2);
    CHECK(cache->fontsUsed[0].size == 20);
    CHECK(cache->fontsUsed[1].References.size() == 2);
    // They are loaded one after another, without an error.
    Frames(200);
}
