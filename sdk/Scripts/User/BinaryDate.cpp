#include "sdk/Scripts/User/BinaryDate.h"

#include <cmath>
#include <stdexcept>

#include "engine/base/Time.h"

// Bits 0 to 61 count ticks of 100 nanoseconds since year 1, bit 63 says that the moment was a local one.
namespace {

constexpr std::int64_t epoch = 62'135'596'800;  // seconds from year 1 to 1970
constexpr std::int64_t ticksPerSecond = 10'000'000;
constexpr std::int64_t ticksPerDay = 86'400 * ticksPerSecond;
constexpr std::int64_t tickRange = std::int64_t(1) << 62;
constexpr std::int64_t lastTick = 3'155'378'975'999'999'999;

}  // namespace

std::int64_t BinaryDate::Encode(double unixSeconds) {
    double whole = std::floor(unixSeconds);
    auto ticks = (std::int64_t(whole) + epoch) * ticksPerSecond +
                 std::int64_t((unixSeconds - whole) * double(ticksPerSecond));
    if (ticks < 0) ticks += tickRange;
    return std::int64_t(std::uint64_t(ticks) | std::uint64_t(1) << 63);
}

double BinaryDate::Decode(std::int64_t binary) {
    std::int64_t ticks = binary & (tickRange - 1);
    if (binary < 0) {
        if (ticks > tickRange - ticksPerDay) ticks -= tickRange;
        ticks += Time::LocalOffset(double(ticks / ticksPerSecond - epoch)) * ticksPerSecond;
        if (ticks < 0) ticks += ticksPerDay;
    }
    if (ticks > lastTick) throw std::out_of_range("No date: " + std::to_string(binary));
    return double(ticks) / double(ticksPerSecond);
}
