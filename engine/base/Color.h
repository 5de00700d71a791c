/*
 * Holds a colour as four floats and does arithmetic on it part by part, alpha included. The
 * operators don't clamp, so their results may leave the range 0 to 1. Text clamps only what it
 * writes and leaves the colour as it is.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Maths.h"

// Each part from 0 to 1; not multiplied by alpha.
struct Color {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    static constexpr Color White() { return {1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0}; }
    static constexpr Color Red() { return {1, 0, 0}; }
    static constexpr Color Green() { return {0, 1, 0}; }
    static constexpr Color Blue() { return {0, 0, 1}; }
    // All four parts default to zero, so this is transparent black, while Black() gets alpha 1.
    static constexpr Color Clear() { return {}; }

    // Reads "#rrggbb" or "#rrggbbaa".
    static std::optional<Color> Parse(std::string_view text);
    // "#rrggbbaa"
    std::string Text() const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    static constexpr Color Lerp(const Color& from, const Color& to, float t) {
        return {Maths::Lerp(from.r, to.r, t), Maths::Lerp(from.g, to.g, t), Maths::Lerp(from.b, to.b, t),
                Maths::Lerp(from.a, to.a, t)};
    }
};

constexpr Color operator+(const Color& x, const Color& y) {
    return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a};
}
constexpr Color operator-(const Color& x, const Color& y) {
    return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a};
}
constexpr Color operator*(const Color& x, const Color& y) {
    return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
}
constexpr Color operator*(const Color& x, float factor) {
    return {x.r * factor, x.g * factor, x.b * factor, x.a * factor};
}
// The same colour to any eye.
constexpr bool operator==(const Color& x, const Color& y) {
    Color d = x - y;
    // A squared distance under 1e-10 is a distance under 0.00001, so one 8-bit step, 1 / 255 or
    // about 0.004, already counts as different.
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
}
