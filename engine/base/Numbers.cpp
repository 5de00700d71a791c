#include "engine/base/Numbers.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/base/Text.h"

namespace {

using Wide = unsigned __int128;

constexpr std::uint64_t powersOfTen[] = {1ull,
                                         10ull,
                                         100ull,
                                         1000ull,
                                         10000ull,
                                         100000ull,
                                         1000000ull,
                                         10000000ull,
                                         100000000ull,
                                         1000000000ull,
                                         10000000000ull,
                                         100000000000ull,
                                         1000000000000ull,
                                         10000000000000ull,
                                         100000000000000ull,
                                         1000000000000000ull,
                                         10000000000000000ull,
                                         100000000000000000ull,
                                         1000000000000000000ull,
                                         10000000000000000000ull};

constexpr char digitPairs[] =
    "00010203040506070809101112131415161718192021222324252627282930313233343536373839"
    "40414243444546474849505152535455565758596061626364656667686970717273747576777879"
    "8081828384858687888990919293949596979899";

double RoundedBy(double value, Rounding rounding) {
    switch (rounding) {
        case Rounding::Even:
            return std::nearbyint(value);
        case Rounding::Away:
            return std::round(value);
        case Rounding::Up:
            return std::ceil(value);
        case Rounding::Down:
            return std::floor(value);
        case Rounding::Zero:
            return std::trunc(value);
    }
    return value;
}

int DigitCount(std::uint64_t value) {
    int guess = (64 - __builtin_clzll(value | 1)) * 1233 >> 12;
    return guess + (value >= powersOfTen[guess]) + (value == 0);
}

// A decimal number: digits * 10^(exponent - (count of digits - 1)).
struct Decimal {
    std::uint64_t digits;
    int exponent;
};

// Exact for every finite number above 0, an exact half rounds up; slow, for the far ends of the range.
Decimal RoundFarNumber(double value, int significant) {
    char text[80];
    constexpr int precision = 60;
    std::to_chars_result end =
        std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, precision);
    // "d.dddd…e±xx"
    std::uint64_t digits = std::uint64_t(text[0] - '0');
    for (int i = 1; i < significant; ++i) digits = digits * 10 + std::uint64_t(text[i + 1] - '0');
    if (text[significant + 1] >= '5') ++digits;
    const char* exponentText = text + precision + 3;
    int exponent = 0;
    std::from_chars(exponentText + (*exponentText == '+'), end.ptr, exponent);
    if (digits == powersOfTen[significant]) {
        digits /= 10;
        ++exponent;
    }
    return {digits, exponent};
}

// The number above 0 rounded to so many significant digits, an exact half up.
Decimal RoundToDigits(double value, int significant) {
    std::uint64_t bits;
    std::memcpy(&bits, &value, sizeof bits);
    int shift = 1075 - int(bits >> 52);  // value = mantissa / 2^shift
    std::uint64_t mantissa = (bits & 0xFFFFFFFFFFFFFull) | 0x10000000000000ull;

    // For ordinary sizes the scaled mantissa fits into 128 bits, so the division below is exact.
    if (value >= 1e-4 && value < 1e15) {
        int exponent = int(std::floor((52 - shift) * 0.30102999566398120));
        while (true) {
            int scale = significant - 1 - exponent;
            if (scale < 0 || scale > 19) break;
            Wide scaled = Wide(mantissa) * powersOfTen[scale];
            std::uint64_t digits = std::uint64_t(scaled >> shift);
            if (digits >= powersOfTen[significant]) {
                ++exponent;
                continue;
            }
            if ((scaled >> (shift - 1)) & 1) ++digits;
            if (digits >= powersOfTen[significant]) {
                digits /= 10;
                ++exponent;
            }
            return {digits, exponent};
        }
    }
    return RoundFarNumber(value, significant);
}

char* WriteDigits(char* out, std::uint64_t value, int count) {
    char* end = out + count;
    char* at = end;
    while (value >= 100) {
        at -= 2;
        std::memcpy(at, digitPairs + value % 100 * 2, 2);
        value /= 100;
    }
    if (value >= 10) {
        at -= 2;
        std::memcpy(at, digitPairs + value * 2, 2);
    } else if (at > out) {
        *--at = char('0' + value);
    }
    while (at > out) *--at = '0';
    return end;
}

char* WriteText(char* out, std::string_view text) {
    std::memcpy(out, text.data(), text.size());
    return out + text.size();
}

char* WriteGeneral(char* out, double value, int significant) {
    if (value == 0) return WriteText(out, "0");
    if (std::isnan(value)) return WriteText(out, "NaN");
    if (value < 0) {
        *out++ = '-';
        value = -value;
    }
    if (std::isinf(value)) return WriteText(out, "Infinity");
    if (value < 1e6 && value == double(std::uint32_t(value))) {
        return WriteUnsigned(out, std::uint32_t(value));
    }

    auto [digits, exponent] = RoundToDigits(value, significant);
    int count = significant;
    while (digits % 1000 == 0) {
        digits /= 1000;
        count -= 3;
    }
    while (digits % 10 == 0) {
        digits /= 10;
        --count;
    }
    if (exponent < -4 || exponent >= significant) {
        char text[24];
        WriteDigits(text, digits, count);
        *out++ = text[0];
        if (count > 1) {
            *out++ = '.';
            out = WriteText(out, {text + 1, std::size_t(count - 1)});
        }
        *out++ = 'E';
        *out++ = exponent < 0 ? '-' : '+';
        std::uint64_t size = std::uint64_t(std::abs(exponent));
        return WriteDigits(out, size, size < 100 ? 2 : 3);
    }
    if (exponent < 0) {
        out = WriteText(out, std::string_view("0.000").substr(0, std::size_t(1 - exponent)));
        return WriteDigits(out, digits, count);
    }
    int whole = exponent + 1;
    if (count <= whole) return WriteDigits(out, digits * powersOfTen[whole - count], whole);
    std::uint64_t fraction = powersOfTen[count - whole];
    out = WriteDigits(out, digits / fraction, whole);
    *out++ = '.';
    return WriteDigits(out, digits % fraction, count - whole);
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

}  // namespace

std::optional<std::int64_t> RoundChecked(double value, Rounding rounding, std::int64_t lowest,
                                         std::int64_t highest) {
    double rounded = RoundedBy(value, rounding);
    // Also false for not-a-number. The upper bound of 64 bits is not a double, hence the second test.
    if (!(rounded >= double(lowest) && rounded <= double(highest)) || rounded >= 0x1p63) return std::nullopt;
    return std::int64_t(rounded);
}

std::int64_t RoundWithin(double value, Rounding rounding, std::int64_t lowest, std::int64_t highest) {
    if (std::optional<std::int64_t> rounded = RoundChecked(value, rounding, lowest, highest)) return *rounded;
    if (std::isnan(value)) return 0;
    return value < 0 ? lowest : highest;
}

char* WriteUnsigned(char* out, std::uint64_t value) {
    return WriteDigits(out, value, DigitCount(value));
}

char* WriteInteger(char* out, std::int64_t value) {
    if (value >= 0) return WriteUnsigned(out, std::uint64_t(value));
    *out++ = '-';
    return WriteUnsigned(out, 0 - std::uint64_t(value));
}

char* WriteNumber(char* out, double value) {
    return WriteGeneral(out, value, 15);
}
char* WriteNumber(char* out, float value) {
    return WriteGeneral(out, value, 7);
}

std::string FormatNumber(double value) {
    char text[32];
    return {text, WriteNumber(text, value)};
}

std::string FormatNumber(float value) {
    char text[32];
    return {text, WriteNumber(text, value)};
}

std::optional<std::int64_t> ParseInteger(std::string_view text) {
    text = Text::Trimmed(text);
    if (text.size() > 1 && text.front() == '+' && text[1] != '-') text.remove_prefix(1);
    std::int64_t value;
    std::from_chars_result end = std::from_chars(text.data(), text.data() + text.size(), value);
    if (end.ec != std::errc() || end.ptr != text.data() + text.size()) return std::nullopt;
    return value;
}

std::optional<double> ParseNumber(std::string_view text) {
    text = Text::Trimmed(text);
    if (text == "NaN") return std::numeric_limits<double>::quiet_NaN();
    if (text == "Infinity") return std::numeric_limits<double>::infinity();
    if (text == "-Infinity") return -std::numeric_limits<double>::infinity();

    bool negative = !text.empty() && text.front() == '-';
    if (negative || (!text.empty() && text.front() == '+')) text.remove_prefix(1);
    if (text.empty() || !(IsDigit(text.front()) || text.front() == '.')) return std::nullopt;

    std::string withoutGroups;
    std::size_t whole = text.find_first_not_of("0123456789,");
    if (text.substr(0, whole).find(',') != std::string_view::npos) {
        for (std::size_t i = 0; i < text.size(); ++i) {
            if (text[i] != ',' || i > whole) withoutGroups += text[i];
        }
        text = withoutGroups;
    }
    double value = 0;
    std::from_chars_result end = std::from_chars(text.data(), text.data() + text.size(), value);
    if (end.ec == std::errc::result_out_of_range) {
        // The same error stands for both ends of the range; only the upper one is a failure.
        std::size_t exponent = text.find_first_of("eE");
        bool tooSmall = exponent != std::string_view::npos ? text.substr(exponent + 1).starts_with('-')
                                                           : text.find_first_not_of("0.") > 300;
        if (!tooSmall) return std::nullopt;
        value = 0;
    } else if (end.ec != std::errc()) {
        return std::nullopt;
    }
    if (end.ptr != text.data() + text.size()) return std::nullopt;
    return negative ? -value : value;
}
