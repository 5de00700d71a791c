#include "engine/base/Random.h"

#include <algorithm>
#include <random>
#include <utility>

namespace {

std::mt19937& Generator() {
    static std::mt19937 generator{std::random_device{}()};
    return generator;
}

Random::Script::Source& Scripted() {
    static Random::Script::Source source;
    return source;
}

}  // namespace

namespace Random {

float Range(float minimum, float maximum) {
    const auto [low, high] = std::minmax(minimum, maximum);
    if (Scripted()) return float(std::clamp<double>(Scripted()(minimum, maximum), low, high));
    const double part = double(Generator()()) / double(std::mt19937::max());
    return std::clamp(float(minimum + part * (double(maximum) - minimum)), low, high);
}

int Range(int minimum, int maximum) {
    if (maximum <= minimum) return minimum;
    if (Scripted()) return int(std::clamp<double>(Scripted()(minimum, maximum), minimum, maximum - 1.0));
    const auto count = std::uint64_t(std::int64_t(maximum) - minimum);
    return int(minimum + std::int64_t(Generator()() * count >> 32));
}

float Value() {
    return Range(0.0f, 1.0f);
}

void Seed(std::uint32_t seed) {
    Generator().seed(seed);
}

Script::Script(Source source) : previous(std::exchange(Scripted(), std::move(source))) {}

Script::~Script() {
    Scripted() = std::move(previous);
}

}  // namespace Random
