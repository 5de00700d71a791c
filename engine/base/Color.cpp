/*
 * Converts between colours and hex text, two digits a part, so a round trip keeps 8 bits of each.
 */
#include "engine/base/Color.h"

#include <charconv>

std::optional<Color> Color::Parse(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    float parts[4] = {0, 0, 0, 1};
    for (std::size_t i = 1; i < text.size(); i += 2) {
        unsigned value = 0;
        const char* end = text.data() + i + 2;
        auto [stop, error] = std::from_chars(text.data() + i, end, value, 16);
        // "4g" stops after one digit, short of end, and is refused.
        if (error != std::errc() || stop != end) return std::nullopt;
        // i runs 1, 3, 5, 7, so i / 2 gives 0 to 3; "80" becomes 128 / 255.
        parts[i / 2] = float(value) / 255;
    }
    return Color(parts[0], parts[1], parts[2], parts[3]);
}

std::string Color::Text() const {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text = "#";
    for (float part : {r, g, b, a}) {
        int value = int(std::lround(Maths::ClampToOne(part) * 255));
        text += digits[value / 16];
        text += digits[value % 16];
    }
    return text;
}
