#include "engine/view/TextLayout.h"

#include <doctest/doctest.h>

#include <string>

namespace {

TextStyle Style(float size = 20) {
    TextStyle style;
    style.font = Font::Load("content/fonts/Rounded-Regular.ttf");
    style.size = size;
    return style;
}

float WidthOf(std::string_view text) {
    return TextLayout(text, Style()).Size().x;
}

}  // namespace

TEST_CASE("Lines break between words, and only words too long for a line within") {
    struct {
        std::string text;
        std::string longestLine;
        int lines;
    } cases[] = {
        {"Wheat and corn", "Wheat and corn", 1},
        {"Wheat and corn", "Wheat and", 2},
        {"Пшеница и рожь", "Пшеница", 2},
        {"Wheat\n\ncorn", "Wheat", 3},
        {"Wheatfield", "Wheat", 2},
        {"Well-off", "Well-", 2},
        {"a          a", "a", 2},
        {"", "a", 1},
    };
    for (auto& [text, longestLine, lines] : cases) {
        INFO(text, " in the width of ", longestLine);
        float width = WidthOf(longestLine);
        TextLayout layout(text, Style(), width);
        CHECK(layout.LineCount() == lines);
        CHECK(layout.Size().x <= width + 0.1f);
    }
}

TEST_CASE("Colour marks take no room, and broken ones are plain text") {
    CHECK(WidthOf("Level <color=#FFC923FF>12</color>!") == doctest::Approx(WidthOf("Level 12!")));
    CHECK(WidthOf("<color=loud>12") > WidthOf("12") * 2);
}

TEST_CASE("The best fit is the largest size that still fits") {
    Vector2 box(150, 60);
    int best = TextLayout::BestFit("Feed the chickens", Style(), box, 10, 60);
    auto fits = [&](int size) {
        Vector2 needed = TextLayout("Feed the chickens", Style(float(size)), box.x).Size();
        return needed.x <= box.x && needed.y <= box.y;
    };
    CHECK(fits(best));
    CHECK_FALSE(fits(best + 1));
    CHECK(TextLayout::BestFit("Feed the chickens", Style(), {1, 1}, 10, 60) == 10);
    // There is height enough, but no word may end on the next line.
    best = TextLayout::BestFit("Feed the chickens", Style(), {80, 400}, 10, 60);
    CHECK(WidthOf("chickens") * float(best) / Style().size <= 81);
}
