#include "engine/base/OrderedMap.h"

#include <doctest/doctest.h>

#include <vector>

namespace {

std::vector<std::string> Keys(const OrderedMap<std::string, int>& map) {
    std::vector<std::string> keys;
    for (const auto& [key, value] : map) keys.push_back(key);
    return keys;
}

}  // namespace

TEST_CASE("An ordered map keeps the order in which keys came, small or large") {
    for (int count : {3, 1000}) {
        CAPTURE(count);
        OrderedMap<std::string, int> map;
        std::vector<std::string> expected;
        for (int i = count; i > 0; --i) {
            map["key" + std::to_string(i)] = i;
            expected.push_back("key" + std::to_string(i));
        }
        int& last = map["key1"];
        map["key2"] = 20;
        CHECK(Keys(map) == expected);
        CHECK(map.at("key2") == 20);

        CHECK(map.erase("key2"));
        CHECK_FALSE(map.erase("key2"));
        map["key2"] = 21;
        expected.erase(expected.end() - 2);
        expected.push_back("key2");
        CHECK(Keys(map) == expected);
        CHECK(&last == &map["key1"]);

        OrderedMap<std::string, int> copy = map;
        OrderedMap<std::string, int> moved = std::move(map);
        copy["key1"] = 100;
        CHECK(moved["key1"] == 1);
        for (auto entry = moved.begin(); entry != moved.end();) entry = moved.erase(entry);
        CHECK(moved.empty());
        CHECK_FALSE(moved.contains("key1"));
        CHECK(copy.size() == std::size_t(count));
        CHECK(copy.find("key3") != copy.end());
    }
}
