/*
 * Holds the JSON reader and writer to exact texts, and then to random damage and long random
 * edits. Several tests read a text and write it again, so that one compared string shows both what
 * the reader kept and how the writer puts it. The random generators start from fixed seeds, so a
 * failure can be repeated.
 */
#include "sdk/Scripts/Tools/JsonText.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "sdk/Scripts/Tools/JSONHelper.h"

namespace {

enum class QuestState : std::uint8_t { Normal, Items, Done };

std::string Rewritten(std::string_view text) {
    return JsonText::Serialize(JsonText::Deserialize(text));
}

// Nested(2) gives [[]].
std::string Nested(int depth) {
    return std::string(std::size_t(depth), '[') + std::string(std::size_t(depth), ']');
}

}  // namespace

template <>
inline constexpr auto enumMembers<QuestState> =
    Members<QuestState>({{"Normal", 0}, {"Items", 1}, {"Done", 2}});

TEST_CASE("values are written the way stored files expect") {
    struct Row {
        LooseValue value;
        const char* text;
    };
    // Floats keep 7 digits and doubles 15, so 1234567.75f becomes 1234568. Infinity and NaN have
    // no form in JSON and turn into null. An enum value without a name is written as its number in
    // quotes, and a byte that isn't valid UTF-8 becomes the replacement character U+FFFD.
    for (const Row& row :
         {Row{nullptr, "null"},
          {true, "true"},
          {5, "5"},
          {5.0, "5"},
          {0.1f, "0.1"},
          {1234567.75f, "1234568"},
          {1.0 / 3, "0.333333333333333"},
          {0.00001, "1E-05"},
          {std::uint64_t(-1), "18446744073709551615"},
          {std::int8_t(-5), "-5"},
          {INFINITY, "null"},
          {double(NAN), "null"},
          {'x', "\"x\""},
          {QuestState::Normal, "\"Normal\""},
          {QuestState(9), "\"9\""},
          {"a\"b\\c\n\xC3\xA9/", R"("a\"b\\c\n\u00e9/")"},
          {"\x01\x7F\t\b\f\r", R"("\u0001\u007f\t\b\f\r")"},
          {"a town further away than sixteen \xF0\x9F\x98\x80\xFF letters",
           R"("a town further away than sixteen \ud83d\ude00\ufffd letters")"},
          {JsonObject(), "{}"},
          {JsonArray(), "[]"},
          {JsonObject{{"z", 1}, {"a", JsonArray(std::vector<int>{1, 2})}}, R"({"z":1,"a":[1,2]})"}}) {
        CHECK(JsonText::Serialize(row.value) == row.text);
    }
}

TEST_CASE("the reader takes the dialect that devices have stored") {
    struct Row {
        const char* text;
        const char* rewritten;
    };
    // Commas may be missing or doubled, and text behind the first complete value is ignored. A
    // missing colon or an object that never closes makes the whole result null. An unknown word
    // does so in an array, but in an object only that value is lost. A repeated key keeps its
    // first place and takes the last value. A string may end without its quote.
    for (Row row : {Row{R"({"a":1 "b":[1 2,,3]} rest)", R"({"a":1,"b":[1,2,3]})"},
                    {R"({"a" 1})", "null"},
                    {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
                    {R"({"a":1)", "null"},
                    {R"([1,{"a":)", "null"},
                    {"[,,1]", "[1]"},
                    {"[1,oops,2]", "null"},
                    {R"({"a":oops,"b":1})", R"({"a":null,"b":1})"},
                    {" \t\r\n{ \"a\" : [ ] }", R"({"a":[]})"},
                    {R"("x\qy")", R"("xy")"},
                    {R"("abc)", R"("abc")"},
                    {R"("abc\)", R"("abc")"},
                    {R"("\u00E9\/\ud83d\ude00\ud83d")", R"("\u00e9/\ud83d\ude00\ud83d")"},
                    {"3", "3"},
                    {"-0012", "-12"},
                    {"3.0", "3"},
                    {"1e5", "100000"},
                    {"1E-05", "1E-05"},
                    {"1.5E+20", "1.5E+20"},
                    {"-9223372036854775808", "-9223372036854775808"},
                    {"", "null"},
                    {"  ", "null"},
                    {"}", "null"},
                    {"truest", "null"},
                    {"[true false null]", "[true,false,null]"}}) {
        CHECK(Rewritten(row.text) == row.rewritten);
    }
    // Both are written as 3, so the kinds have to be compared here.
    CHECK(JsonText::Deserialize("3").GetKind() == LooseValue::Kind::Integer);
    CHECK(JsonText::Deserialize("3.0").GetKind() == LooseValue::Kind::Double);
    // A text of the wrong kind gives an empty handle, not an exception.
    CHECK(!JsonObject::FromJson("[1]"));
    CHECK(!JsonArray::FromJson("{}"));
}

TEST_CASE("a text that can't be trusted fails as a whole") {
    // These throw instead of turning into null, even when good values come first.
    // 9223372036854775808 is one more than a signed 64-bit number holds, and 1.0E+999 is beyond a
    // double.
    for (const char* text : {"[:1]", R"({"good":1,"bad":[:1]})", R"({"n":12abc})", "[-]", "[1e]", "[1.2.3]",
                             "[9223372036854775808]", "[1.0E+999]", R"(["\u12g4"])", R"("\u12)"}) {
        CHECK_THROWS_AS(JsonText::Deserialize(text), JsonError);
    }
    // The limit is 256 levels. Without one, the million brackets below could use up the stack of a
    // reader that calls itself for each level.
    CHECK(Rewritten(Nested(256)) == Nested(256));
    CHECK_THROWS_AS(JsonText::Deserialize(Nested(257)), JsonError);
    CHECK_THROWS_AS(JsonText::Deserialize(std::string(1000000, '[')), JsonError);
}

TEST_CASE("damaged texts end in a value or an error, and what was read is written back the same") {
    const std::string good =
        R"({"eId":1204,"st":"Normal","pos":[12.5,-3.25,1E-05],"cmp":{"prod":{"t":1450000000,"q":[{"n":3,"c":12},null]}},)"
        R"("name":"Fa\u00e7ade \"north\" of the old mill","on":true,"a long key of a record":{},"eId":7})";
    std::mt19937 random(20);
    // Nearly all of these mean something in JSON, so a change tends to hit the structure. The last
    // byte alone is broken UTF-8.
    const std::string_view pieces = "{}[]:,\"\\u0e5-.x \n\xC3";
    for (int i = 0; i < 30000; ++i) {
        std::string text = good;
        for (unsigned change = random() % 6 + 1; change > 0; --change) {
            std::size_t place = random() % text.size();
            switch (random() % 4) {
                case 0:
                    text.erase(place, random() % 8 + 1);
                    break;
                case 1:
                    text.insert(place, 1, pieces[random() % pieces.size()]);
                    break;
                case 2:
                    text[place] = pieces[random() % pieces.size()];
                    break;
                case 3:
                    text += text.substr(place, random() % 40);
                    break;
            }
            // The next change takes a remainder by the size, which must not be zero.
            if (text.empty()) text = "{";
        }
        // A copy of the exact size lets the address sanitizer see each read past the end.
        std::vector<char> exact(text.begin(), text.end());
        try {
            std::string written = JsonText::Serialize(JsonText::Deserialize({exact.data(), exact.size()}));
            // Damage may alter what is read, but once written, the text must no longer change.
            REQUIRE(Rewritten(written) == written);
        } catch (const JsonError&) {
        }
    }
}

TEST_CASE("copies of an object share it, whatever its size") {
    JsonObject inner;
    JsonObject outer{{"inner", inner}};
    // The change comes after inner was put into outer and still shows there.
    inner.Set("late", 1);
    CHECK(outer.ToJson() == R"({"inner":{"late":1}})");

    JsonObject big;
    for (int i = 0; i < 1000; ++i)
        big.Set("key " + std::to_string(i) + (i % 2 ? " with a long name" : ""), i);
    // Every third key leaves, from 0 to 999. That is 334 of them, so 666 remain, among them 997
    // and 998.
    for (int i = 0; i < 1000; i += 3)
        CHECK(big.Remove("key " + std::to_string(i) + (i % 2 ? " with a long name" : "")));
    JsonObject read = JsonObject::FromJson(big.ToJson());
    CHECK(read.Count() == 666);
    CHECK(read.ToJson() == big.ToJson());
    CHECK(JSONHelper::Get<int>(read, "key 998") == 998);
    CHECK(JSONHelper::Get<int>(read, "key 997 with a long name") == 997);
    CHECK(!read.ContainsKey("key 999 with a long name"));
    // Add refuses a key that is already there, unlike Set. An object made from nullptr has nothing
    // to write into.
    CHECK_THROWS(read.Add("key 998", 1));
    CHECK_THROWS(JsonObject(nullptr).Set("a", 1));
}

TEST_CASE("objects and arrays keep their order while entries come and go") {
    JsonObject object;
    JsonArray array;
    // These two vectors are the model: keys in the order of their first insertion, each with its
    // latest value.
    std::vector<std::pair<std::string, int>> keys;
    std::vector<int> elements;
    std::mt19937 random(1);
    for (int step = 0; step < 6000; ++step) {
        // They grow to some hundreds and shrink again, several times.
        bool isGrowing = step / 1000 % 2 == 0;
        if (isGrowing) {
            // There are 3000 possible keys, so some come up again. A known key then gets the new
            // value but keeps its place.
            std::string key = std::to_string(random() % 1500) + (random() % 2 ? "" : " with a long name");
            object.Set(key, step);
            auto known = std::ranges::find(keys, key, &std::pair<std::string, int>::first);
            if (known == keys.end()) known = keys.insert(known, {key, 0});
            known->second = step;
            array.Add(step);
            elements.push_back(step);
        }
        // While growing, one step in three also removes; while shrinking, each step does.
        if (!keys.empty() && (!isGrowing || step % 3 == 0)) {
            auto leaving = keys.begin() + std::ptrdiff_t(random() % keys.size());
            REQUIRE(object.Remove(leaving->first));
            REQUIRE(!object.Remove(leaving->first));
            keys.erase(leaving);
            // Odd steps take the first element, even ones any. The remainder is never by zero:
            // each added key comes with an added element and removals take one of each, so there
            // are at least as many elements as keys.
            int index = step % 2 ? 0 : int(random() % elements.size());
            array.RemoveAt(index);
            elements.erase(elements.begin() + index);
        }
        REQUIRE(object.Count() == int(keys.size()));
        if (step % 10) continue;
        REQUIRE(object.ToJson() == JsonObject(keys).ToJson());
        REQUIRE(array.ToJson() == JsonArray(elements).ToJson());
        auto expected = keys.begin();
        for (auto [key, value] : object) REQUIRE(key == expected++->first);
        // Catches a loop that stops before the last key.
        REQUIRE(expected == keys.end());
    }
}

TEST_CASE("logs show an object over several lines") {
    // Only objects are spread over lines; arrays stay on one. The comma inside the string must not
    // cause a break.
    CHECK(JsonObject{{"a", 1}, {"b", JsonObject{{"c", "x, y"}}}, {"d", JsonArray(std::vector<int>{1, 2})}}
              .ToString() ==
          "{\n\t\"a\": 1, \t\n\t\"b\": \n\t{\n\t\t\"c\": \"x, y\"\n\t}, \t\n\t\"d\": [1, 2]\n}");
}
