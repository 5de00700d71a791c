/*
 * Checks that versions are parsed, compared and printed as two whole numbers.
 */
#include "sdk/Scripts/Tools/GameVersion.h"

#include <doctest/doctest.h>

TEST_CASE("versions are read from text and compare as numbers") {
    struct Row {
        const char* text;
        GameVersion version;
    };
    // A comma separates too, a missing second part counts as 0 and a third is ignored.
    for (const Row& row :
         {Row{"1.12", {1, 12}}, Row{"2,3", {2, 3}}, Row{"5", {5, 0}}, Row{"1.2.7", {1, 2}}}) {
        CHECK(GameVersion(row.text) == row.version);
    }
    for (const char* text : {"", "1.", "a.1", "1.2b", "99999999999.1"}) CHECK_THROWS(GameVersion(text));

    CHECK(GameVersion(1, 9) < GameVersion(1, 10));
    CHECK(GameVersion(2, 0) > GameVersion(1, 99));
    CHECK(GameVersion(3, 0).ToString() == "3.0");
    CHECK(!GameVersion().IsDefined());

    // The decimals are read as written: 1.12f matches 12, but 1.05f doesn't match 5.
    CHECK(GameVersion(1, 12) == 1.12f);
    CHECK(GameVersion(2, 0) == 2.0f);
    CHECK(GameVersion(1, 5) != 1.05f);
}
