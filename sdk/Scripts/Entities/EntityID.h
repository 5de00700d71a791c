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

// The packed identity of an entity: bit 0 marks one that stands in the town from the start, the others are
// its number. The value 0 means that it has none yet.
namespace EntityID {

constexpr PackedLayoutPosition_USHORT defaultFlag(1, 0);
constexpr PackedLayoutPosition_USHORT number(15, 1);
constexpr int highestNumber = 32767;

constexpr std::uint16_t GetValue(int id, bool isDefault) {
    return defaultFlag.Set(number.Set(0, id), isDefault);
}
constexpr std::uint16_t SetID(std::uint16_t value, int id) {
    return number.Set(value, id);
}
constexpr std::uint16_t SetDefault(std::uint16_t value, bool isDefault) {
    return defaultFlag.Set(value, isDefault);
}
constexpr std::uint16_t GetID(std::uint16_t value) {
    return number.Get(value);
}
constexpr bool GetDefault(std::uint16_t value) {
    return defaultFlag.Get(value) != 0;
}
constexpr bool IsSameID(std::uint16_t first, std::uint16_t second) {
    return number.Compare(first, second);
}
constexpr bool IsSameDefault(std::uint16_t first, std::uint16_t second) {
    return defaultFlag.Compare(first, second);
}
std::string AsText(std::uint16_t value);
std::string AsBinary(std::uint16_t value);

}  // namespace EntityID
