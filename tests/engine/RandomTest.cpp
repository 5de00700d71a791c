#include "engine/base/Random.h"

#include <doctest/doctest.h>

#include <climits>

TEST_CASE("draws stay inside their bounds and reach both ends") {
    Random::Seed(1);
    int drawn[3] = {};
    float least = 1, most = 0;
    for (int i = 0; i < 3000; i++) {
        const int number = Random::Range(-1, 2);
        REQUIRE((number >= -1 && number <= 1));
        drawn[number + 1]++;
        const float value = Random::Value();
        REQUIRE((value >= 0 && value <= 1));
        least = std::min(least, value);
        most = std::max(most, value);
    }
    for (int count : drawn) CHECK((count > 850 && count < 1150));
    CHECK(least < 0.01f);
    CHECK(most > 0.99f);
    CHECK(Random::Range(4, 4) == 4);
    CHECK(Random::Range(INT_MIN, INT_MAX) != Random::Range(INT_MIN, INT_MAX));
}

TEST_CASE("a script answers every draw until it ends") {
    Random::Script highest([](double, double maximum) { return maximum; });
    CHECK(Random::Range(0, 3) == 2);
    CHECK(Random::Range(0.5f, 3.0f) == 3.0f);
    {
        Random::Script lowest([](double minimum, double) { return minimum; });
        CHECK(Random::Range(0, 3) == 0);
    }
    CHECK(Random::Value() == 1.0f);
}
