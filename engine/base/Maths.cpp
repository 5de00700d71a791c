#include "engine/base/Maths.h"

#include <cstdint>

namespace {

// How high the slope that belongs to a corner of the grid stands at an offset from that corner.
float Slope(float cornerX, float cornerY, float x, float y) {
    std::uint32_t hash = std::uint32_t(std::int64_t(cornerX)) * 0x9E3779B1u;
    hash = (hash ^ hash >> 15) + std::uint32_t(std::int64_t(cornerY)) * 0x85EBCA77u;
    hash = (hash ^ hash >> 13) * 0xC2B2AE3Du;
    float angle = float(hash >> 8) * (2 * Maths::PI / 0x1000000);
    return std::cos(angle) * x + std::sin(angle) * y;
}

float Fade(float t) {
    return t * t * t * (t * (t * 6 - 15) + 10);
}

}  // namespace

float Maths::PerlinNoise(float x, float y) {
    float left = std::floor(x), low = std::floor(y);
    x -= left;
    y -= low;
    float across = Fade(x), up = Fade(y);
    float below = LerpBeyond(Slope(left, low, x, y), Slope(left + 1, low, x - 1, y), across);
    float above = LerpBeyond(Slope(left, low + 1, x, y - 1), Slope(left + 1, low + 1, x - 1, y - 1), across);
    return ClampToOne(0.5f + LerpBeyond(below, above, up) / std::sqrt(2.0f));
}
