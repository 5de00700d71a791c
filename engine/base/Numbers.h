#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

// Whole numbers from fractions, and numbers from and to text. No language or region setting has a say here.

enum class Rounding { Even, Away, Up, Down, Zero };

// The nearest bound when the number lies outside the bounds, 0 for not-a-number.
std::int64_t RoundWithin(double value, Rounding rounding, std::int64_t lowest, std::int64_t highest);
// None when the number lies outside the bounds or is not a number.
std::optional<std::int64_t> RoundChecked(double value, Rounding rounding, std::int64_t lowest,
                                         std::int64_t highest);

template <class T = int>
T RoundTo(double value, Rounding rounding) {
    return T(RoundWithin(value, rounding, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

// To the nearest whole number, an exact half to the even neighbour.
template <class T = int>
T RoundEven(double value) {
    return RoundTo<T>(value, Rounding::Even);
}

// To the nearest whole number, an exact half away from zero.
template <class T = int>
T RoundAway(double value) {
    return RoundTo<T>(value, Rounding::Away);
}

template <class T = int>
T RoundUp(double value) {
    return RoundTo<T>(value, Rounding::Up);
}

template <class T = int>
T RoundDown(double value) {
    return RoundTo<T>(value, Rounding::Down);
}

// Toward zero.
template <class T = int>
T Truncate(double value) {
    return RoundTo<T>(value, Rounding::Zero);
}

// The nearest int, for sums that may be larger.
constexpr int LimitToInt(std::int64_t value) {
    using Int = std::numeric_limits<int>;
    return int(value < Int::min() ? Int::min() : value > Int::max() ? Int::max() : value);
}

// The general format: at most 15 significant digits (7 for a float), no trailing zeros, exponent form such as
// 1.5E+20 or 1E-05 for very large and very small numbers, "NaN", "Infinity" and "-Infinity".
std::string FormatNumber(double value);
std::string FormatNumber(float value);

// The same, written into a buffer of at least 32 characters; answers the end of what was written.
char* WriteNumber(char* out, double value);
char* WriteNumber(char* out, float value);
char* WriteInteger(char* out, std::int64_t value);
char* WriteUnsigned(char* out, std::uint64_t value);

// An optional sign and decimal digits with white space around them.
std::optional<std::int64_t> ParseInteger(std::string_view text);
// None also when the number doesn't fit the type.
template <class T>
std::optional<T> ParseInteger(std::string_view text) {
    std::optional<std::int64_t> number = ParseInteger(text);
    return number && std::in_range<T>(*number) ? std::optional(T(*number)) : std::nullopt;
}
// Also a decimal point, an exponent, "," between the digits of the whole part, and the three names above.
// None for a number too large for a double.
std::optional<double> ParseNumber(std::string_view text);
