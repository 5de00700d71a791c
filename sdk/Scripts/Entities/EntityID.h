#pragma once

#include <cstdint>
#include <string>

#include "sdk/Scripts/Entities/PackedLayoutPosition.h"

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
