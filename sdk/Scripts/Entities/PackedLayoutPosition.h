#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

// One field of bits inside a packed whole number.
template <class Pack>
class PackedLayoutPosition {
public:
    constexpr PackedLayoutPosition(int size, int offset)
        : maxValue((std::int64_t(1) << size) - 1), bitOffset(offset), maskSelect(Pack(maxValue << offset)) {}

    constexpr Pack Set(Pack pack, std::int64_t value) const {
        if (value < 0 || value > maxValue) {
            throw std::out_of_range("Maximum value is " + std::to_string(maxValue));
        }
        return Pack((pack & Pack(~maskSelect)) | Pack(value << bitOffset));
    }
    constexpr Pack Get(Pack pack) const { return Pack((pack & maskSelect) >> bitOffset); }
    constexpr bool Compare(Pack first, Pack second) const { return Get(first) == Get(second); }

private:
    std::int64_t maxValue;
    int bitOffset;
    Pack maskSelect;
};

using PackedLayoutPosition_USHORT = PackedLayoutPosition<std::uint16_t>;
using PackedLayoutPosition_UINT = PackedLayoutPosition<std::uint32_t>;
