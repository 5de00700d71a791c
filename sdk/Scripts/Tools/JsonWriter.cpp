/*
 * Walks a loose value recursively and appends its text to one growing buffer. Each step reserves
 * 64 bytes and then writes through `out` without further checks, so a step must stay below that,
 * and whatever returns to a surrounding object or array is followed by a new reservation or leaves
 * room behind it. Texts are copied in runs of up to 16 plain characters, with an escape written
 * wherever a run stops. Growing may move the buffer, so no pointer into it other than the three
 * members may be kept across a reservation.
 */
#include "sdk/Scripts/Tools/JsonWriter.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <new>
#include <utility>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

#include "engine/base/Numbers.h"
#include "sdk/Scripts/Tools/Cast.h"

namespace {

using Kind = LooseValue::Kind;

// Every step reserves this much, enough for a number, an escaped character or 16 plain ones with what joins
// them.
constexpr std::size_t stepRoom = 64;

#ifdef __SSE2__
// One bit for each of the 16 characters that needs an escape.
unsigned EscapesIn(__m128i characters) {
    // As signed bytes, everything beyond ASCII is below the blank too.
    __m128i outside = _mm_cmplt_epi8(characters, _mm_set1_epi8(' '));
    // 127 lies above the blank even as a signed byte, so the comparison before misses it.
    __m128i deleted = _mm_cmpeq_epi8(characters, _mm_set1_epi8(127));
    __m128i quotes = _mm_cmpeq_epi8(characters, _mm_set1_epi8('"'));
    __m128i backslashes = _mm_cmpeq_epi8(characters, _mm_set1_epi8('\\'));
    // Bit 0 belongs to the first character, so the number of trailing zeros is the number of plain
    // characters in front: ab"c sets bit 2, and two characters can be copied.
    return unsigned(
        _mm_movemask_epi8(_mm_or_si128(_mm_or_si128(outside, deleted), _mm_or_si128(quotes, backslashes))));
}
#endif

// A character of 2 to 4 bytes, or of 1 when they are broken. Halves of characters beyond 16 bits may stand
// alone.
std::size_t Decode(const char* at, std::size_t left, unsigned& character) {
    // Going through an unsigned byte keeps a signed char from becoming a huge number, which would
    // fail every range check below.
    auto byte = [&](std::size_t i) { return unsigned(std::uint8_t(at[i])); };
    auto follows = [&](std::size_t i) { return i < left && (byte(i) & 0xC0) == 0x80; };
    unsigned first = byte(0);
    // 0xC0 and 0xC1 are left out because they could only spell ASCII in two bytes. C3 A9 gives 3
    // << 6 | 0x29, which is 0xE9.
    if (first >= 0xC2 && first < 0xE0 && follows(1)) {
        character = (first & 0x1F) << 6 | (byte(1) & 0x3F);
        return 2;
    }
    if (first >= 0xE0 && first < 0xF0 && follows(1) && follows(2)) {
        character = (first & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
        // A smaller number would have fitted into fewer bytes; such a form falls through and
        // counts as broken.
        if (character >= 0x800) return 3;
    }
    if (first >= 0xF0 && first < 0xF5 && follows(1) && follows(2) && follows(3)) {
        character = (first & 0x07) << 18 | (byte(1) & 0x3F) << 12 | (byte(2) & 0x3F) << 6 | (byte(3) & 0x3F);
        // Below are forms longer than needed, above is what Unicode doesn't have, such as F4
        // followed by 90 or more.
        if (character >= 0x10000 && character < 0x110000) return 4;
    }
    // Only one byte is used up, so reading resumes at the very next one. A three-byte character
    // cut off after two bytes thus becomes two replacement characters.
    character = 0xFFFD;
    return 1;
}

}  // namespace

JsonWriter::~JsonWriter() {
    std::free(begin);
}

void JsonWriter::Write(const LooseValue& value) {
    Reserve(stepRoom);
    switch (value.GetKind()) {
        case Kind::Null:
            out = std::copy_n("null", 4, out);
            break;
        case Kind::Boolean:
            out = value.AsBoolean() ? std::copy_n("true", 4, out) : std::copy_n("false", 5, out);
            break;
        case Kind::Integer:
            out = WriteInteger(out, value.AsInteger());
            break;
        case Kind::Unsigned:
            // AsInteger hands out the bits as a signed number; the cast brings back values above
            // the largest signed one.
            out = WriteUnsigned(out, std::uint64_t(value.AsInteger()));
            break;
        case Kind::Double:
            WriteFraction(value.AsNumber());
            break;
        case Kind::Float:
            // Narrowing restores the stored float exactly, so that the number is written as a
            // float and not as its widened double.
            WriteFraction(float(value.AsNumber()));
            break;
        case Kind::ShortText:
        case Kind::LongText:
            WriteText(value);
            break;
        case Kind::Enumeration:
            // The string becomes a temporary loose value, which lives until WriteText returns and
            // so outlasts the view taken of it.
            WriteText(Extensions::Cast<std::string>(value));
            break;
        case Kind::Object: {
            auto* object = LooseParts::NodeOf<JsonObjectNode>(value);
            *out++ = '{';
            // The index can't decide about the comma: if entry 0 was removed, entry 1 is the first
            // one written.
            bool isFirst = true;
            for (std::uint32_t i = 0; i < object->count; ++i) {
                const JsonObject::Entry& entry = object->entries[i];
                if (entry.key.IsNull()) continue;  // it was removed
                if (!std::exchange(isFirst, false)) *out++ = ',';
                WriteText(entry.key);
                *out++ = ':';
                Write(entry.value);
                // The nested value may have used up the room; the next comma and opening quote, or
                // the closing brace, need it again.
                Reserve(stepRoom);
            }
            *out++ = '}';
            break;
        }
        case Kind::Array: {
            auto* array = LooseParts::NodeOf<JsonArrayNode>(value);
            *out++ = '[';
            for (std::uint32_t i = 0; i < array->count; ++i) {
                if (i > 0) *out++ = ',';
                Write(array->items[i]);
                Reserve(stepRoom);
            }
            *out++ = ']';
            break;
        }
        // Only the class name is written, so these read back as a plain text and not as what they
        // were.
        case Kind::Record:
        case Kind::EngineObject:
            WriteText(value.GetClassName());
            break;
    }
}

// Not-a-number and infinities have no text that reads back.
template <class Number>
void JsonWriter::WriteFraction(Number value) {
    out = std::isfinite(value) ? WriteNumber(out, value) : std::copy_n("null", 4, out);
}

// Leaves room for what follows the text.
void JsonWriter::WriteText(const LooseValue& value) {
    std::string_view text = value.AsText();
    const char* at = text.data();
#ifdef __SSE2__
    // The text is read 16 bytes at a time, also behind its end: long ones have the room, short ones get it
    // here.
    char copy[32];
    // A short text lies inside the 16-byte value, so a load further on would leave it. In the
    // copy, even a load at the 14th character ends at byte 29 of 32.
    if (value.GetKind() == Kind::ShortText) at = static_cast<char*>(std::memcpy(copy, at, 16));
#endif
    // Taken only now, because `at` may have moved to the copy.
    const char* end = at + text.size();
    *out++ = '"';
    while (at < end) {
        Reserve(stepRoom);
        std::size_t left = std::size_t(end - at);
#ifdef __SSE2__
        __m128i characters = _mm_loadu_si128(reinterpret_cast<const __m128i*>(at));
        unsigned escapes = EscapesIn(characters);
        // All 16 bytes are stored before it is known how many count; `out` advances only past the
        // plain ones, and the rest is overwritten.
        _mm_storeu_si128(reinterpret_cast<__m128i*>(out), characters);
        // What lies behind the end may look like an escape or like plain text, so the remaining
        // length limits the run: with 3 left and no escape found, 3 are taken.
        std::size_t plain = std::min<std::size_t>(left, escapes ? unsigned(__builtin_ctz(escapes)) : 16u);
#else
        auto isPlain = [](char c) { return c >= ' ' && c < 127 && c != '"' && c != '\\'; };
        std::size_t plain = 0;
        while (plain < left && plain < 16 && isPlain(at[plain])) {
            out[plain] = at[plain];
            ++plain;
        }
#endif
        out += plain;
        at += plain;
        // A run that ends early, but not at the end of the text, stopped at a character to escape.
        // At worst a step writes 15 plain bytes and 12 for a pair of units, well within the
        // reserved 64.
        if (plain < 16 && plain < left) at += WriteEscaped(at, left - plain);
    }
    Reserve(stepRoom);
    *out++ = '"';
}

std::size_t JsonWriter::WriteEscaped(const char* at, std::size_t left) {
    auto writePair = [&](char second) {
        *out++ = '\\';
        *out++ = second;
        return std::size_t(1);
    };
    switch (*at) {
        case '"':
            return writePair('"');
        case '\\':
            return writePair('\\');
        case '\b':
            return writePair('b');
        case '\f':
            return writePair('f');
        case '\n':
            return writePair('n');
        case '\r':
            return writePair('r');
        case '\t':
            return writePair('t');
        default:
            break;
    }
    if (std::uint8_t(*at) < 0x80) {
        WriteUnit(std::uint8_t(*at));
        return 1;
    }
    unsigned character;
    std::size_t taken = Decode(at, left, character);
    if (character >= 0x10000) {
        // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that pairs don't count. For
        // 0x1F600 the halves are 0xD7C0 + 0x7D = 0xD83D and 0xDC00 + 0x200 = 0xDE00.
        WriteUnit(0xD7C0 + (character >> 10));
        character = 0xDC00 + (character & 0x3FF);
    }
    WriteUnit(character);
    return taken;
}

void JsonWriter::WriteUnit(unsigned unit) {
    static constexpr char digits[] = "0123456789abcdef";
    *out++ = '\\';
    *out++ = 'u';
    for (int shift = 12; shift >= 0; shift -= 4) *out++ = digits[unit >> shift & 15];
}

void JsonWriter::Grow(std::size_t more) {
    std::size_t used = std::size_t(out - begin);
    // Doubling keeps the copying in proportion to the text. The other bound serves the start,
    // where the size is still 0: the first step of 64 gives 1088 bytes.
    std::size_t size = std::max(std::size_t(limit - begin) * 2, used + more + 1024);
    auto* larger = static_cast<char*>(std::realloc(begin, size));
    // A failed realloc leaves the old block alone, and `begin` still holds it for the destructor.
    if (!larger) throw std::bad_alloc();
    begin = larger;
    out = larger + used;
    limit = larger + size;
}
