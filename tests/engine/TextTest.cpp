#include "engine/base/Text.h"

#include <doctest/doctest.h>

TEST_CASE("letters change case in every script the game is translated to") {
    const struct {
        const char *small, *capital;
    } cases[] = {
        {"level_needed 12", "LEVEL_NEEDED 12"},
        {"àéîõüþÿ", "ÀÉÎÕÜÞŸ"},
        {"āęğĳļňőşźž", "ĀĘĞĲĻŇŐŞŹŽ"},
        {"άέήίόύώαρσωϊ", "ΆΈΉΊΌΎΏΑΡΣΩΪ"},
        {"абвгдеёжзийклмнопрстуфхцчшщъыьэюяіїєґђќўҷә", "АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯІЇЄҐЂЌЎҶӘ"},
        {"×÷ß€汉😀", "×÷ß€汉😀"},
    };
    for (const auto& [small, capital] : cases) {
        CHECK(Text::Upper(small) == capital);
        CHECK(Text::Lower(capital) == small);
    }
    CHECK(Text::Capitalise("ёлка И") == "Ёлка И");
    CHECK(Text::Capitalise("") == "");
}

TEST_CASE("texts become UTF-16, broken ones are marked") {
    CHECK(Text::ToUtf16("aß汉😀") == u"aß汉😀");
    // A stray byte, an overlong blank, a surrogate, a text that ends inside a character.
    for (const char* broken : {"\x80", "\xC0\xA0", "\xED\xA0\x80", "\xF0\x9F\x98", "\xFF"}) {
        const std::u16string units = Text::ToUtf16(broken);
        CHECK(units.find_first_not_of(u'\xFFFD') == units.npos);
        CHECK(!units.empty());
    }
}

TEST_CASE("placeholders are filled from the highest down") {
    CHECK(Text::Format("{0}:0{1} {0}{2}", {"5", "7"}) == "5:07 5{2}");
    CHECK(Text::Format("{1}", {"low", "<{0}>"}) == "<low>");
    CHECK(Text::Format("{0}{1}", {"{1}", ""}) == "{1}");
    CHECK(Text::Format("{0", {"a"}) == "{0");
}

TEST_CASE("splitting keeps empty parts") {
    CHECK(Text::Split("a;;b;", ';') == std::vector<std::string>{"a", "", "b", ""});
    CHECK(Text::Join(Text::Split("a;;b;", ';'), ";") == "a;;b;");
    CHECK(Text::Trim("\t a b\r\n") == "a b");
    CHECK(Text::Trim(" \n") == "");
}

TEST_CASE("stored hashes stay valid") {
    CHECK(Text::Hash("foobar") == 0xBF9CF968u);
}
