#include "sdk/Scripts/Tools/JsonReader.h"

#include <algorithm>
#include <cstdlib>
#include <new>
#include <string>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Tools/JsonText.h"

namespace {

using Kind = LooseValue::Kind;

constexpr int deepestNesting = 256;

constexpr double powersOfTen[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8, 1e9,
                                  1e10, 1e11, 1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18};

bool IsSpace(char c) {
    return c == ' ' || c == '\t' || c == '\n' || c == '\r';
}

bool BeginsNumber(char c) {
    return c == '-' || (c >= '0' && c <= '9');
}

// Where a number or a word ends.
bool IsBreak(char c) {
    switch (c) {
        case ' ':
        case '\t':
        case '\n':
        case '\r':
        case '{':
        case '}':
        case '[':
        case ']':
        case ',':
        case ':':
        case '"':
            return true;
        default:
            return false;
    }
}

#ifdef __SSE2__
// One bit for each of the 16 characters that is a quote or a backslash.
unsigned MarksIn(__m128i characters) {
    __m128i quotes = _mm_cmpeq_epi8(characters, _mm_set1_epi8('"'));
    __m128i backslashes = _mm_cmpeq_epi8(characters, _mm_set1_epi8('\\'));
    return unsigned(_mm_movemask_epi8(_mm_or_si128(quotes, backslashes)));
}
#endif

void AppendUnit(std::string& text, char32_t unit) {
    // The two halves of a character beyond 16 bits arrive as separate escapes; a half without its partner is
    // kept.
    if (unit >= 0xDC00 && unit < 0xE000 && text.size() >= 3) {
        auto byte = [&](std::size_t back) { return char32_t(std::uint8_t(text[text.size() - back])); };
        if (byte(3) == 0xED && byte(2) >= 0xA0 && byte(2) < 0xB0) {
            char32_t high = (byte(2) & 0x0F) << 6 | (byte(1) & 0x3F);
            unit = 0x10000 + (high << 10) + (unit - 0xDC00);
            text.resize(text.size() - 3);
        }
    }
    Text::AppendUtf8(text, unit);
}

}  // namespace

JsonReader::~JsonReader() {
    DropTo(0);
    std::free(static_cast<void*>(stack));
}

LooseValue JsonReader::Read() {
    ReadValue();
    return std::move(stack[--count]);
}

void JsonReader::SkipSpaces() {
    while (at != end && IsSpace(*at)) ++at;
}

void JsonReader::ReadValue() {
    SkipSpaces();
    if (at == end) return PushNull();
    switch (*at) {
        case '"':
            ++at;
            return ReadText();
        case '{':
            return ReadObject();
        case '[':
            return ReadArray();
        case '}':
        case ']':
        case ',':
            ++at;
            return PushNull();
        case ':':
            return PushNull();
        default:
            if (BeginsNumber(*at)) return ReadNumber();
            if (!ReadWord()) PushNull();
    }
}

void JsonReader::ReadObject() {
    Enter();
    std::size_t start = count;
    while (true) {
        SkipSpaces();
        if (at == end) return Abandon(start);
        char next = *at;
        if (next == ',') {
            ++at;
            continue;
        }
        if (next == '}') {
            ++at;
            break;
        }
        if (next != '"' && !SkipStray()) return Abandon(start);
        // Whatever opens the key counts as its quote.
        if (at != end) ++at;
        ReadText();
        SkipSpaces();
        if (at == end || *at != ':') {
            SkipStray();
            return Abandon(start);
        }
        ++at;
        ReadValue();
    }
    std::uint32_t members = std::uint32_t((count - start) / 2);
    JsonObjectNode* node = JsonObjectNode::Adopt(stack + start, members);
    count = start;
    Push(reinterpret_cast<std::uint64_t>(static_cast<LooseNode*>(node)), LooseParts::KindBits(Kind::Object));
    --depth;
}

void JsonReader::ReadArray() {
    Enter();
    std::size_t start = count;
    while (true) {
        SkipSpaces();
        if (at == end) return Abandon(start);
        char next = *at;
        if (next == ',') {
            ++at;
        } else if (next == ']') {
            ++at;
            break;
        } else if (next == ':') {
            throw JsonError("A colon stands where an array's element is expected");
        } else if (IsBreak(next) || BeginsNumber(next)) {
            ReadValue();
        } else if (!ReadWord()) {
            return Abandon(start);
        }
    }
    std::uint32_t elements = std::uint32_t(count - start);
    JsonArrayNode* node = JsonArrayNode::Create(elements);
    if (elements > 0) {
        std::memcpy(static_cast<void*>(node->items), static_cast<void*>(stack + start),
                    elements * sizeof(LooseValue));
    }
    node->count = elements;
    count = start;
    Push(reinterpret_cast<std::uint64_t>(static_cast<LooseNode*>(node)), LooseParts::KindBits(Kind::Array));
    --depth;
}

void JsonReader::ReadText() {
    const char* start = at;
#ifdef __SSE2__
    while (end - at >= 16) {
        unsigned marks = MarksIn(_mm_loadu_si128(reinterpret_cast<const __m128i*>(at)));
        if (marks == 0) {
            at += 16;
            continue;
        }
        at += __builtin_ctz(marks);
        if (*at == '\\') return ReadEscapedText(start);
        PushText({start, std::size_t(at - start)});
        ++at;
        return;
    }
#endif
    while (at != end && *at != '"') {
        if (*at == '\\') return ReadEscapedText(start);
        ++at;
    }
    PushText({start, std::size_t(at - start)});
    if (at != end) ++at;
}

void JsonReader::ReadEscapedText(const char* start) {
    std::string text(start, at);
    while (at != end && *at != '"') {
        if (*at != '\\') {
            const char* run = at;
            while (at != end && *at != '"' && *at != '\\') ++at;
            text.append(run, at);
            continue;
        }
        if (++at == end) break;
        switch (char escaped = *at++) {
            case '"':
            case '\\':
            case '/':
                text += escaped;
                break;
            case 'b':
                text += '\b';
                break;
            case 'f':
                text += '\f';
                break;
            case 'n':
                text += '\n';
                break;
            case 'r':
                text += '\r';
                break;
            case 't':
                text += '\t';
                break;
            case 'u':
                AppendUnit(text, ReadHexUnit());
                break;
            default:
                // One character beyond ASCII is dropped as a whole.
                while (std::uint8_t(escaped) >= 0xC0 && at != end && (*at & 0xC0) == 0x80) ++at;
        }
    }
    if (at != end) ++at;
    PushText(text);
}

char32_t JsonReader::ReadHexUnit() {
    char32_t unit = 0;
    for (int i = 0; i < 4; ++i) {
        char digit = at == end ? 0 : *at++;
        char letter = digit | 0x20;
        if (digit >= '0' && digit <= '9') {
            unit = unit * 16 + char32_t(digit - '0');
        } else if (letter >= 'a' && letter <= 'f') {
            unit = unit * 16 + char32_t(letter - 'a' + 10);
        } else {
            throw JsonError("An escaped character has no four hexadecimal digits");
        }
    }
    return unit;
}

void JsonReader::ReadNumber() {
    const char* start = at;
    const char* next = at;
    bool negative = *next == '-';
    next += negative;
    const char* digits = next;
    std::uint64_t number = 0;
    auto readDigits = [&] {
        while (next != end && *next >= '0' && *next <= '9')
            number = number * 10 + std::uint64_t(*next++ - '0');
    };
    // Up to 18 digits never overflow; fractions are exact as long as the digits fit a double, because one
    // exact number is divided by another. Everything else goes the long way.
    readDigits();
    if (next != digits && next - digits <= 18) {
        if (next == end || IsBreak(*next)) {
            at = next;
            return Push(negative ? 0 - number : number, LooseParts::KindBits(Kind::Integer));
        }
        if (*next == '.') {
            const char* point = next++;
            readDigits();
            if ((next == end || IsBreak(*next)) && next - digits <= 19 && number <= 1ull << 53) {
                double value = double(number) / powersOfTen[next - point - 1];
                at = next;
                return Push(std::bit_cast<std::uint64_t>(negative ? -value : value),
                            LooseParts::KindBits(Kind::Double));
            }
        }
    }
    ReadOddNumber(start);
}

void JsonReader::ReadOddNumber(const char* start) {
    at = std::find_if(start, end, IsBreak);
    std::string_view word(start, std::size_t(at - start));
    if (word.find_first_of(".eE") != std::string_view::npos) {
        if (std::optional<double> value = ParseNumber(word)) {
            return Push(std::bit_cast<std::uint64_t>(*value), LooseParts::KindBits(Kind::Double));
        }
    } else if (std::optional<std::int64_t> value = ParseInteger(word)) {
        return Push(std::uint64_t(*value), LooseParts::KindBits(Kind::Integer));
    }
    throw JsonError("Not a number, or too large: " + std::string(word.substr(0, 40)));
}

bool JsonReader::ReadWord() {
    const char* start = at;
    at = std::find_if(start, end, IsBreak);
    std::string_view word(start, std::size_t(at - start));
    if (word == "true" || word == "false") {
        Push(word == "true", LooseParts::KindBits(Kind::Boolean));
    } else if (word == "null") {
        PushNull();
    } else {
        return false;
    }
    return true;
}

bool JsonReader::SkipStray() {
    if (at == end) return false;
    if (*at == '}' || *at == ']' || *at == ',') {
        ++at;
    } else if (!IsBreak(*at) && !BeginsNumber(*at)) {
        if (!ReadWord()) return false;
        DropTo(count - 1);
    }
    return true;
}

// A malformed object or array is null; what it held so far goes.
void JsonReader::Abandon(std::size_t start) {
    DropTo(start);
    PushNull();
    --depth;
}

void JsonReader::Enter() {
    ++at;
    if (++depth > deepestNesting) throw JsonError("Objects and arrays are nested too deep");
}

void JsonReader::Push(std::uint64_t first, std::uint64_t second) {
    if (count == capacity) {
        std::size_t larger = capacity ? capacity * 2 : 256;
        void* memory = std::realloc(static_cast<void*>(stack), larger * sizeof(LooseValue));
        if (!memory) throw std::bad_alloc();
        stack = static_cast<LooseValue*>(memory);
        capacity = larger;
    }
    LooseParts::Set(*new (stack + count++) LooseValue, first, second);
}

void JsonReader::PushText(std::string_view text) {
    if (text.size() <= LooseParts::longestShortText) {
        LooseParts::Words words = LooseParts::WordsOf(text);
        Push(words.first, words.second);
    } else {
        Push(reinterpret_cast<std::uint64_t>(LooseParts::NewText(text)),
             LooseParts::KindBits(Kind::LongText));
    }
}

void JsonReader::DropTo(std::size_t wanted) {
    std::destroy(stack + wanted, stack + count);
    count = wanted;
}
