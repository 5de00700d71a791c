/*
 * Pins down the edge cases of the list, dictionary and random helpers: indices outside a list,
 * empty lists, duplicates, absent keys and the order in which callbacks and random draws happen.
 * The order matters because callers can notice it, through side effects or through the number of
 * draws. Each test works on small literal lists, and in some of them later lines build on what
 * earlier ones changed.
 */
#include "sdk/Scripts/Tools/CollectionExtensions.h"

#include <doctest/doctest.h>

#include <map>
#include <span>
#include <stdexcept>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"

using namespace Extensions;
using Numbers = std::vector<int>;
using Names = std::vector<std::string>;

namespace {

// Equal when the rows match, whatever the count. This lets the searches below tell a comparison of
// contents from one of addresses.
struct Stack {
    int row, count;
    bool operator==(const Stack& other) const { return row == other.row; }
};

}  // namespace

TEST_CASE("reads outside a list give the fallback") {
    const Names names{"a", "b", "c"};
    CHECK(Get(names, -1, "none") == "none");
    CHECK(Get(names, 3, "none") == "none");
    CHECK(Get(names, 2, "none") == "c");
    CHECK(GetClamped(names, -5) == "a");
    CHECK(GetClamped(names, 6) == "c");
    CHECK(GetClamped(Names{}, 1, "none") == "none");
    CHECK(First(names) == "a");
    CHECK(Last(std::span(names)) == "c");
    CHECK(First(Numbers{}, 7) == 7);
    CHECK(Last(Numbers{}) == 0);
    const std::vector<Numbers> rows{{1, 2}, {3, 4}};
    // Two indices reach into a list of lists, and the fallback serves when either of them is
    // outside.
    CHECK(Get(rows, 1, 0) == 3);
    CHECK(Get(rows, 0, 2, 9) == 9);
    CHECK(Get(rows, -1, 0, 9) == 9);

    const Numbers numbers{3, 1, 2};
    // With a comparison, First gives the element that sorting by it would put in front, here the
    // smallest and then the largest.
    CHECK(First(numbers, [](int x, int y) { return x < y; }) == 1);
    CHECK(First(numbers, [](int x, int y) { return x > y; }) == 3);
    CHECK(First(
              Numbers{}, [](int x, int y) { return x < y; }, 5) == 5);
}

TEST_CASE("searches run from the end, replacements from the start") {
    Numbers numbers{4, 9, 4};
    // 4 stands at 0 and 2, and the search from the end meets 2 first. Replace starts at the front
    // and changes just one of them.
    CHECK(IndexOf(numbers, 4) == 2);
    CHECK(IndexOf(numbers, 5) == -1);
    Replace(numbers, 4, 5);
    CHECK(numbers == Numbers{5, 9, 4});
    CHECK(IndexOf(Names{"x", "y"}, "x") == 0);

    int calls = 0;
    CHECK(Contains(numbers, [&](int number) { return ++calls, number == 4; }));
    // The 4 is the last element, so a search from the end needs a single call.
    CHECK(calls == 1);
    // One shared element is enough, and an empty list shares none.
    CHECK(Contains(numbers, Numbers{1, 9}));
    CHECK_FALSE(Contains(numbers, Numbers{}));
    // Only first is a reference; other is a copy with the same value. Raw pointers are compared by
    // address, so the copy isn't found.
    const int &first = numbers[0], other = first;
    CHECK(Contains(std::vector<int*>{&numbers[0]}, &first));
    CHECK_FALSE(Contains(std::vector<int*>{&numbers[0]}, &other));

    const std::vector<std::shared_ptr<Stack>> items{std::make_shared<Stack>(Stack{1, 5}), nullptr};
    // Shared pointers are compared by what they point to, so a count of 8 still matches the 5. A
    // null entry matches only null.
    CHECK(IndexOf(items, std::make_shared<Stack>(Stack{1, 8})) == 0);
    CHECK(IndexOf(items, nullptr) == 1);
    CHECK(IndexOf(items, std::make_shared<Stack>(Stack{2, 5})) == -1);
}

TEST_CASE("a list changes as asked or not at all") {
    Numbers numbers{1, 2};
    Set(numbers, 1, 3);
    // An index equal to the size appends. One further, or a negative one, throws and leaves the
    // list alone.
    Set(numbers, 2, 4);
    CHECK(numbers == Numbers{1, 3, 4});
    for (int index : {-1, 4}) {
        CHECK_THROWS_AS(Set(numbers, index, 0), std::out_of_range);
        CHECK_THROWS_AS(GetOrInsert(numbers, index), std::out_of_range);
    }
    CHECK_THROWS_AS(Exchange(numbers, 0, 3), std::out_of_range);
    // A negative first index means that there is nothing to exchange, so the second one, also
    // outside, isn't even an error.
    Exchange(numbers, -1, 9);
    CHECK(numbers == Numbers{1, 3, 4});
    CHECK(GetOrInsert(numbers, 0, 7) == 1);
    CHECK(GetOrInsert(numbers, 3, 7) == 7);
    // GetOrInsert has appended a 7, so the list is 1, 3, 4, 7 and the exchange swaps its ends.
    // AddOnce and AddNotNull then add nothing, and the size stays 4.
    Exchange(numbers, 0, 3);
    AddOnce(numbers, 3);
    CHECK(numbers == Numbers{7, 3, 4, 1});
    AddNotNull(numbers, 0);
    CHECK(CountSafe(&numbers) == 4);
    Numbers none;
    CHECK_THROWS_AS(Exchange(none, 0, 0), std::out_of_range);

    Names names{"a", "b", "c", "a"};
    // The first "a" is exchanged, not the last one that IndexOf would find. A value that is
    // missing leaves the list as it is.
    Exchange(names, "a", "c");
    Exchange(names, "a", "missing");
    CHECK(names == Names{"c", "b", "a", "a"});
}

TEST_CASE("new lists keep the order") {
    CHECK(Except(Numbers{1, 2, 2, 3, 3}, Numbers{2}) == Numbers{1, 3, 3});
    std::string met;
    const auto lengths = Select(Names{"p", "qq", "rrr"}, [&](const std::string& name) {
        met += name[0];
        return name.size();
    });
    // The callback runs from the last element to the first, though the results stand in the order
    // of the list.
    CHECK(met == "rqp");
    CHECK(lengths == std::vector<std::size_t>{1, 2, 3});
    CHECK(Select(std::map<int, int>{{1, 5}, {2, 6}}, [](const auto& entry) { return entry.second; }) ==
          Numbers{5, 6});
    const auto subtract = [](int x, int y) { return x - y; };
    // Folds from the left, beginning with the first element: (1 - 2) - 3. Starting from 0 would
    // give -6.
    CHECK(Aggregate(Numbers{1, 2, 3}, subtract) == -4);
    CHECK(Aggregate(Numbers{}, subtract) == 0);
}

TEST_CASE_TEMPLATE("dictionaries tell absent keys from stored values", Map, std::map<std::string, int>,
                   OrderedMap<std::string, int>) {
    Map prices;
    CHECK(GetOrDefault(prices, "corn", 5) == 5);
    CHECK(prices.empty());
    // Request stores its fallback when the key is absent, so the second call gets the 2 and not
    // its own 3. GetOrDefault stores nothing.
    CHECK(Request(prices, "corn", 2) == 2);
    CHECK(Request(prices, "corn", 3) == 2);
    AddOnce(prices, "corn", 4);
    CHECK(GetOrDefault(prices, "corn", 5) == 2);
    Replace(prices, "corn", 0);
    // A stored 0 is a value like any other and must not be taken for an absent key.
    CHECK(GetOrDefault(prices, "corn", 5) == 0);
    GetOrNew(prices, "milk") += 3;
    CHECK(GetOrNew(prices, "milk") == 3);
}

TEST_CASE("a fresh shared record is never none") {
    std::map<int, std::shared_ptr<Names>> groups;
    // A default entry would be a null pointer, so GetOrNew has to make the object itself.
    GetOrNew(groups, 1)->push_back("a");
    CHECK(GetOrNew(groups, 1)->size() == 1);
}

TEST_CASE("random picks draw as often as scripts expect") {
    Names names{"a", "b", "c"};
    std::vector<double> bounds;
    {
        // Answers every draw with its minimum and notes the maximum, so the test sees how many
        // draws there were and from how many choices.
        Random::Script lowest(
            [&](double minimum, double maximum) { return bounds.push_back(maximum), minimum; });
        CHECK(GetRandom(Names{}, "none") == "none");
        CHECK(bounds.empty());
        CHECK(GetRandom(names) == "a");
        CHECK(GetRandomOrder(names) == Names{"c", "a", "b"});
        CHECK(&Shuffle(names) == &names);
        CHECK(names == Names{"a", "b", "c"});
        // One draw for the pick, then 1, 2, 3 for the new order, which grows by one place each
        // time, and 3, 2, 1 for the shuffle, which picks from what is left. The empty list draws
        // nothing.
        CHECK(bounds == std::vector<double>{3, 1, 2, 3, 3, 2, 1});
    }
    Random::Script highest([](double, double maximum) { return maximum; });
    CHECK(GetRandomOrder(names) == names);
    CHECK(Shuffle(names) == Names{"c", "b", "a"});
}
