#include "sdk/Scripts/User/BinaryDate.h"

#include <cmath>

#include "engine/base/Time.h"

namespace {

constexpr std::int64_t ticksPerSecond = 10000000;
constexpr std::int64_t ticksPerDay = 86400 * ticksPerSecond;
constexpr std::int64_t highestTicks = 3155378975999999999;
constexpr std::uint64_t localMark = std::uint64_t(1) << 63;
constexpr std::int64_t wrap = std::int64_t(1) << 62;

}  // namespace

std::int64_t BinaryDate::Encode(double localTime) {
    auto ticks = std::int64_t(std::floor((localTime - double(Time::LocalOffset())) * double(ticksPerSecond)));
    if (ticks < 0) ticks += wrap;
    return std::int64_t(std::uint64_t(ticks) | localMark);
}

std::optional<double> BinaryDate::Decode(std::int64_t binary) {
    auto ticks = std::int64_t(std::uint64_t(binary) & (std::uint64_t(wrap) - 1));
    if (binary < 0) {
        if (ticks > wrap - ticksPerDay) ticks -= wrap;
        ticks += Time::LocalOffset() * ticksPerSecond;
        if (ticks < 0) ticks += ticksPerDay;
    }
    if (ticks < 0 || ticks > highestTicks) return std::nullopt;
    return double(ticks) / double(ticksPerSecond);
}
