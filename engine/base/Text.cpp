#include "engine/base/Text.h"

namespace {

constexpr char32_t replacement = 0xFFFD;

// Capital letters `first`, `first + stride` … `last`; each small letter stands `distance` behind its capital.
struct CaseRange {
    char32_t first, last;
    int stride, distance;

    bool Holds(char32_t capital) const {
        return capital >= first && capital <= last && (capital - first) % char32_t(stride) == 0;
    }
};

constexpr CaseRange caseRanges[] = {
    // Latin
    {0xC0, 0xD6, 1, 32},
    {0xD8, 0xDE, 1, 32},
    {0x100, 0x12E, 2, 1},
    {0x132, 0x136, 2, 1},
    {0x139, 0x147, 2, 1},
    {0x14A, 0x176, 2, 1},
    {0x178, 0x178, 1, -121},
    {0x179, 0x17D, 2, 1},
    {0x1A0, 0x1A0, 1, 1},
    {0x1AF, 0x1AF, 1, 1},
    {0x218, 0x21A, 2, 1},
    {0x1E00, 0x1E94, 2, 1},
    {0x1EA0, 0x1EFE, 2, 1},
    // Greek
    {0x386, 0x386, 1, 38},
    {0x388, 0x38A, 1, 37},
    {0x38C, 0x38C, 1, 64},
    {0x38E, 0x38F, 1, 63},
    {0x391, 0x3A1, 1, 32},
    {0x3A3, 0x3AB, 1, 32},
    // Cyrillic
    {0x400, 0x40F, 1, 80},
    {0x410, 0x42F, 1, 32},
    {0x460, 0x480, 2, 1},
    {0x48A, 0x4BE, 2, 1},
    {0x4C0, 0x4C0, 1, 15},
    {0x4C1, 0x4CD, 2, 1},
    {0x4D0, 0x52E, 2, 1},
};

template <class Change>
std::string Map(std::string_view text, Change change) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t position = 0; position < text.size();)
        Text::AppendUtf8(result, change(Text::NextCharacter(text, position)));
    return result;
}

}  // namespace

namespace Text {

char32_t NextCharacter(std::string_view text, std::size_t& position) {
    const auto lead = std::uint8_t(text[position++]);
    if (lead < 0x80) return lead;
    const int following = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    if (lead < 0xC2 || lead > 0xF4) return replacement;
    char32_t character = lead & (0x3F >> following);
    std::size_t next = position;
    for (int i = 0; i < following; i++, next++) {
        if (next >= text.size() || (text[next] & 0xC0) != 0x80) return replacement;
        character = character << 6 | (text[next] & 0x3F);
    }
    const char32_t smallest = following == 3 ? 0x10000 : following == 2 ? 0x800 : 0x80;
    const bool surrogate = character >= 0xD800 && character < 0xE000;
    if (character < smallest || character > 0x10FFFF || surrogate) return replacement;
    position = next;
    return character;
}

void AppendUtf8(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += char(character);
    } else if (character < 0x800) {
        text += char(0xC0 | character >> 6);
        text += char(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        text += char(0xE0 | character >> 12);
        text += char(0x80 | (character >> 6 & 0x3F));
        text += char(0x80 | (character & 0x3F));
    } else {
        text += char(0xF0 | character >> 18);
        text += char(0x80 | (character >> 12 & 0x3F));
        text += char(0x80 | (character >> 6 & 0x3F));
        text += char(0x80 | (character & 0x3F));
    }
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (std::size_t position = 0; position < text.size();) {
        const char32_t character = NextCharacter(text, position);
        if (character < 0x10000) {
            units += char16_t(character);
        } else {
            units += char16_t(0xD800 + ((character - 0x10000) >> 10));
            units += char16_t(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return units;
}

char32_t Lower(char32_t character) {
    if (character < 0x80) return character >= 'A' && character <= 'Z' ? character + 32 : character;
    if (character == 0x130) return 'i';  // İ
    for (const CaseRange& range : caseRanges)
        if (range.Holds(character)) return character + char32_t(range.distance);
    return character;
}

char32_t Upper(char32_t character) {
    if (character < 0x80) return character >= 'a' && character <= 'z' ? character - 32 : character;
    if (character == 0x131) return 'I';    // ı
    if (character == 0x3C2) return 0x3A3;  // final sigma
    for (const CaseRange& range : caseRanges)
        if (range.Holds(character - char32_t(range.distance))) return character - char32_t(range.distance);
    return character;
}

std::string Lower(std::string_view text) {
    return Map(text, [](char32_t character) { return Lower(character); });
}

std::string Upper(std::string_view text) {
    return Map(text, [](char32_t character) { return Upper(character); });
}

std::string Capitalise(std::string_view text) {
    if (text.empty()) return {};
    std::size_t position = 0;
    std::string result;
    AppendUtf8(result, Upper(NextCharacter(text, position)));
    return result.append(text.substr(position));
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        const std::size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
    std::string text;
    for (std::size_t i = 0; i < parts.size(); i++) {
        if (i) text += separator;
        text += parts[i];
    }
    return text;
}

std::string Trim(std::string_view text) {
    return std::string(Trimmed(text));
}

std::string_view Trimmed(std::string_view text) {
    auto isSpace = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
    while (!text.empty() && isSpace(text.back())) text.remove_suffix(1);
    return text;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (;;) {
        const std::size_t found = from.empty() ? text.npos : text.find(from);
        result += text.substr(0, found);
        if (found == text.npos) return result;
        result += to;
        text.remove_prefix(found + from.size());
    }
}

std::string Format(std::string_view text, std::span<const std::string> values) {
    std::string result(text);
    for (std::size_t i = values.size(); i-- > 0;)
        result = Replace(result, "{" + std::to_string(i) + "}", values[i]);
    return result;
}

std::string Format(std::string_view text, std::initializer_list<std::string> values) {
    return Format(text, std::span(values.begin(), values.size()));
}

}  // namespace Text
