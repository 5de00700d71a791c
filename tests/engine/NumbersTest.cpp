#include "engine/base/Numbers.h"

#include <doctest/doctest.h>

#include <cmath>
#include <cstdio>
#include <random>

TEST_CASE("each rounding has its own answer to halves") {
    struct Row {
        double value;
        int even, away, up, down, truncated;
    };
    for (Row row :
         {Row{2.5, 2, 3, 3, 2, 2}, Row{3.5, 4, 4, 4, 3, 3}, Row{-2.5, -2, -3, -2, -3, -2},
          Row{2.4999, 2, 2, 3, 2, 2}, Row{1e20, 2147483647, 2147483647, 2147483647, 2147483647, 2147483647},
          Row{std::nan(""), 0, 0, 0, 0, 0}}) {
        CAPTURE(row.value);
        CHECK(RoundEven(row.value) == row.even);
        CHECK(RoundAway(row.value) == row.away);
        CHECK(RoundUp(row.value) == row.up);
        CHECK(RoundDown(row.value) == row.down);
        CHECK(Truncate(row.value) == row.truncated);
    }
    CHECK(Truncate<std::int64_t>(1e300) == INT64_MAX);
    CHECK(RoundEven<std::uint8_t>(-3.0) == 0);
}

TEST_CASE("numbers become text in the general format") {
    struct Row {
        double value;
        const char* text;
    };
    for (Row row :
         {Row{0, "0"}, Row{-0.0, "0"}, Row{2.0, "2"}, Row{-12.5, "-12.5"}, Row{0.1, "0.1"},
          Row{1.0 / 3, "0.333333333333333"}, Row{2.0 / 3, "0.666666666666667"}, Row{0.0001, "0.0001"},
          Row{0.00001, "1E-05"}, Row{0.00012345, "0.00012345"}, Row{1.5e20, "1.5E+20"}, Row{1e15, "1E+15"},
          Row{123456789012345, "123456789012345"}, Row{999999999999999.9, "1E+15"},
          Row{99999999999999.95, "100000000000000"}, Row{1e-300, "1E-300"}, Row{1e300 * 1e10, "Infinity"},
          Row{5e-324, "4.94065645841247E-324"}, Row{123456789012344.5, "123456789012345"}}) {
        CHECK(FormatNumber(row.value) == row.text);
    }
    CHECK(FormatNumber(0.1f) == "0.1");
    CHECK(FormatNumber(1234567.75f) == "1234568");
    CHECK(FormatNumber(1e7f) == "1E+07");
    CHECK(FormatNumber(9999999.0f) == "9999999");
    CHECK(FormatNumber(16777216.0f) == "1.677722E+07");
}

TEST_CASE("the general format agrees with exact decimal rounding") {
    std::mt19937_64 random(7);
    for (int i = 0; i < 200000; ++i) {
        double value = std::ldexp(double(random() >> 11), int(random() % 120) - 100);
        char expected[64];
        std::snprintf(expected, sizeof expected, "%.15g", value);
        // Exact halves may go either way, so it is the distance that counts.
        auto distance = [&](const char* text) { return std::abs(std::strtold(text, nullptr) - value); };
        REQUIRE(distance(FormatNumber(value).c_str()) <= distance(expected) * (1 + 1e-3L));
    }
}

TEST_CASE("texts become numbers whatever the device's language") {
    CHECK(ParseInteger(" 12 ") == 12);
    CHECK(ParseInteger("+7") == 7);
    CHECK(ParseInteger("-9223372036854775808") == INT64_MIN);
    for (const char* text : {"", "-", "12.0", "1,000", "+-1", "9223372036854775808", "0x10", "1 2"}) {
        CHECK_MESSAGE(!ParseInteger(text), text);
    }

    CHECK(ParseNumber("1,000.5") == 1000.5);
    CHECK(ParseNumber(" 1.5e2\n") == 150);
    CHECK(ParseNumber("-.5") == -0.5);
    CHECK(ParseNumber("5.") == 5);
    CHECK(ParseNumber("1E-400") == 0);
    CHECK(ParseNumber("-Infinity") == -INFINITY);
    for (const char* text :
         {"", ".", "-", "--1", "1e", "1e400", "1.0,0", ",1", "1 000", "0x10", "inf", "nan", "1.5f"}) {
        CHECK_MESSAGE(!ParseNumber(text), text);
    }
}
