#include "engine/world/PathSearch.h"

#include <doctest/doctest.h>

#include <string>

namespace {

// Draws the way from A to B onto the ground. '#' is closed, a digit costs that many steps more.
std::string Drawn(std::string ground) {
    int width = int(ground.find('/'));
    std::erase(ground, '/');
    auto cost = [&](int cell) -> std::int64_t {
        char sign = ground[std::size_t(cell)];
        return sign == '#' ? -1 : sign >= '0' && sign <= '9' ? (sign - '0') * PathStepCost : 0;
    };
    int start = int(ground.find('A')), end = int(ground.find('B'));
    std::string drawn = ground;
    std::vector<int> path = SearchPath(width, int(ground.size()) / width, start, end, cost);
    for (int cell : path) drawn[std::size_t(cell)] = '*';
    for (std::size_t at = std::size_t(width); at < drawn.size(); at += std::size_t(width) + 1)
        drawn.insert(at, "/");
    return path.empty() ? "none" : drawn;
}

}  // namespace

TEST_CASE("A way takes the cheapest cells and never cuts a corner") {
    struct Row {
        const char *ground, *way;
    };
    for (Row row : {Row{"A.B/...", "***/..."},
                    {"A#../.#../..B.", "*#../*#../***."},
                    {"A555B/.....", "*555*/*****"},
                    {".#B/A#./...", ".#*/*#*/***"},
                    {"A#/#B", "none"},
                    {"A.#/..#/##B", "none"}}) {
        CAPTURE(row.ground);
        CHECK(Drawn(row.ground) == row.way);
    }
    // Around what is dear, through what is cheaper than the way around.
    CHECK(Drawn("A5B/...") == "*5*/***");
    CHECK(Drawn("A1B/...") == "***/...");
}

TEST_CASE("A way over open ground bends once") {
    CHECK(Drawn("A.../..../...B") == "*.../*.../****");
}
