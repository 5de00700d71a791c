/*
 * Checks a storable dictionary, its prime table sizes and its authored variant against exact
 * results: slot order, error texts and agreement with std::map over a long random run. Two helpers
 * turn key order and thrown errors into strings that can be compared. The later cases take entries
 * out to plain lists or in from authored text, including lists and tables that contradict
 * themselves.
 */
#include <doctest/doctest.h>

#include <map>
#include <random>

#include "engine/content/Content.h"
#include "sdk/Scripts/Other/SerializableDictionary.h"
#include "sdk/Scripts/UDictionary.h"

using Texts = std::vector<std::string>;
using Prices = SerializableDictionary<std::string, int>;

namespace {

std::string Order(const Prices& prices) {
    std::string order;
    for (const std::string& key : prices.Keys()) order += key;
    return order;
}

// Catches just the named Error type and those derived from it. Another exception passes through
// and fails the calling test case, so a match proves the type as well as the text.
template <class Error, class Action>
std::string ErrorOf(Action action) {
    try {
        action();
    } catch (const Error& error) {
        return error.what();
    }
    return "no error";
}

}  // namespace

TEST_CASE("entries keep their slots and new ones fill the gap made last") {
    Prices prices;
    for (const char* key : {"A", "B", "C", "D"}) prices.Add(key, key[0]);
    prices.Remove("B");
    prices.Remove("C");
    // The slots of B (1) and C (2) are free, and C's was freed last. E therefore takes slot 2 and
    // F slot 1, which reads as A F E D.
    prices.Add("E", 1);
    prices.Add("F", 2);
    CHECK(Order(prices) == "AFED");
    CHECK(prices.Count() == 4);
    CHECK(prices.Item("D") == 'D');
    CHECK(prices.Item("B", -1) == -1);
    CHECK_FALSE(prices.Remove("B"));
}

TEST_CASE("the dictionary agrees with the standard map whatever happens, also after a restore") {
    std::mt19937 draw(3);
    std::map<int, int> expected;
    SerializableDictionary<int, int> actual;
    for (int step = 0; step < 20000; step++) {
        // The cast comes before the subtraction because draw() is unsigned and would wrap below
        // zero. Keys run from -250 to 249, few enough for 20000 steps to overwrite and remove the
        // same ones many times.
        const int key = int(draw() % 500) - 250;
        if (draw() % 5 < 3) {
            expected[key] = step;
            actual.SetItem(key, step);
        } else {
            REQUIRE(actual.Remove(key) == bool(expected.erase(key)));
        }
        REQUIRE(actual.Count() == int(expected.size()));
    }
    SerializableDictionary<int, int> restored;
    CopyFields(FieldTypeOf<SerializableDictionary<int, int>>(), &restored, &actual, LinkMap());
    // The range goes past the drawn keys at both ends, so keys that were never added are looked up
    // too.
    for (int key = -260; key < 260; key++) {
        const auto found = expected.find(key);
        CHECK(restored.Item(key, -1) == (found == expected.end() ? -1 : found->second));
    }
    CHECK(restored.Keys() == actual.Keys());
}

TEST_CASE("wrong use of a dictionary is told exactly") {
    Prices prices(std::map<std::string, int>{{"apple", 1}, {"pear", 2}, {"plum", 3}});
    CHECK(ErrorOf<std::invalid_argument>([&] { prices.Add("apple", 2); }) == "Key already exists: apple");
    CHECK(ErrorOf<std::out_of_range>([&] { prices.Item("corn"); }) == "corn");
    CHECK(ErrorOf<std::out_of_range>([&] { Prices(-1); }) == "capacity");
    // Three entries from the map make version 3, and the refused second "apple" didn't raise it.
    // Overwriting a value counts as a change, so SetItem makes it 4 and the enumerator is out of
    // date.
    Prices::Enumerator entry = prices.GetEnumerator();
    prices.SetItem("apple", 4);
    CHECK(ErrorOf<std::logic_error>([&] { entry.MoveNext(); }) ==
          "Enumerator version 3 != Dictionary version 4");

    std::vector<Prices::Pair> pairs(4);
    // Three entries from index 1 fill places 1 to 3 of 4. Index 5 lies outside the vector, while
    // index 2 is inside but leaves two places for three entries, hence the different error types.
    prices.CopyTo(pairs, 1);
    CHECK(pairs[3] == Prices::Pair("plum", 3));
    CHECK(ErrorOf<std::out_of_range>([&] { prices.CopyTo(pairs, 5); }) == "index = 5 array.Length = 4");
    CHECK_THROWS_AS(prices.CopyTo(pairs, 2), std::invalid_argument);
}

TEST_CASE("tables grow through the stored sizes") {
    // The size is doubled, then raised to a stored one: 7 gives 14, then 17. Twice 1073500000 is
    // 2147000000, above the last size, so that last size is the result. Twice 1500000000 no longer
    // fits an int and throws.
    for (auto [size, next] : {std::pair{3, 7}, {7, 17}, {5999471, 11998949}, {1073500000, 2146435069}})
        CHECK(PrimeHelper::ExpandPrime(size) == next);
    // 101 and 103 are primes too, but the answer comes from the stored sizes.
    CHECK(PrimeHelper::GetPrime(100) == 107);
    CHECK_THROWS_AS(PrimeHelper::ExpandPrime(1500000000), std::invalid_argument);
}

TEST_CASE("the authored lists and the map follow each other") {
    UDictionary<std::string, int> levels;
    levels.Add("b", 2);
    levels.Add("a", 1);
    CHECK(levels.keys.empty());
    levels.BeforeStore();
    CHECK(levels.keys == Texts{"b", "a"});
    CHECK(levels.values == std::vector<int>{2, 1});

    std::vector<std::pair<std::string, int>> pairs(2);
    levels.CopyTo(pairs, 0);
    CHECK(pairs[1].first == "a");
    levels.SetItemOf(std::string("a"), 5);
    // A value of the wrong type is ignored without an error, so 5 stays. A key of the wrong type
    // likewise finds an empty any.
    levels.SetItemOf(std::string("a"), std::string("wrong"));
    CHECK(std::any_cast<int>(levels.ItemOf(std::string("a"))) == 5);
    CHECK_FALSE(levels.ItemOf(7).has_value());
    levels.AddOf(std::string("c"), 3);
    levels.RemoveOf(std::string("b"));
    CHECK(levels.ContainsOf(std::string("c")));
    CHECK_FALSE(levels.ContainsOf(std::string("b")));

    // The repeated "a" throws at the third pair. The two pairs before it stay in the map, with the
    // first value of "a".
    levels.keys = {"a", "b", "a"};
    levels.values = {1, 2, 3};
    CHECK_THROWS_AS(levels.AfterRestore(), std::invalid_argument);
    CHECK(levels.Count() == 2);
    CHECK(levels.Item("a") == 1);
    // One value for two keys: the first pair is taken before the error. A count of 1 also shows
    // that the earlier two entries were dropped first.
    levels.keys = {"a", "b"};
    levels.values = {1};
    CHECK_THROWS_AS(levels.AfterRestore(), std::out_of_range);
    CHECK(levels.Count() == 1);
}

namespace {

struct Tables : DataAsset {
    SerializableDictionary<int, int> table;
    UDictionary<std::string, int> levels;
    void Fields(FieldVisitor& fields) override { fields("table", table)("levels", levels); }
};

}  // namespace

TEST_CASE("an authored dictionary can be used, and a damaged table is built anew from its entries") {
    Classes::Add<Tables, DataAsset>();
    // Key 7 lies in bucket 1 of 3 (7 % 3), and so would key 4. With "0 -1 -1" entry 0 follows
    // itself, so a search for 4 along the stored links would never end. "2 2 2" leads past the
    // single counted entry, and "-1" is shorter than the other lists.
    for (const char* next : {"0 -1 -1", "2 2 2", "-1"}) {
        CAPTURE(next);
        Content::Clear();
        REQUIRE(Content::Read(std::string(R"(
Tables all
    table
        _Buckets -1 0 -1
        _HashCodes 7 0 0
        _Next )") + next + R"(
        _Count 1
        _Keys 7 0 0
        _Values 5 0 0
    levels
        keys a b
        values 1 2
)",
                              "test"));
        auto* read = Content::Find<Tables>("all");
        CHECK(read->table.Item(7, -1) == 5);
        CHECK(read->table.Item(4, -1) == -1);
        CHECK(read->levels.Item("b") == 2);
    }
    Content::Clear();
}
