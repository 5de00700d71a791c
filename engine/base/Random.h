#pragma once

#include <cstdint>
#include <functional>

// The one source of chance in the program, for the main thread.
namespace Random {

// Both ends can be drawn.
float Range(float minimum, float maximum);
// `maximum` itself is never drawn; an empty range gives `minimum`.
int Range(int minimum, int maximum);
// 0 to 1, both ends included.
float Value();

// From here on the draws are always the same ones. Only tests and measurements do this.
void Seed(std::uint32_t seed);

// While it lives, a function answers every draw. It gets the bounds of the draw and returns the number drawn;
// an answer outside the bounds counts as the nearest one inside.
//
//     Random::Script lowest([](double minimum, double) { return minimum; });
class Script {
public:
    using Source = std::function<double(double minimum, double maximum)>;
    explicit Script(Source source);
    ~Script();
    Script(const Script&) = delete;
    Script& operator=(const Script&) = delete;

private:
    Source previous;
};

}  // namespace Random
