/*
 * Looks up enumeration members by walking their table in order, so the first of equal entries
 * wins, and cuts integers to the enumeration's width.
 */
#include "engine/base/Enumeration.h"

std::string_view EnumType::NameOf(std::int64_t value) const {
    for (const EnumMember& member : members) {
        if (member.value == value) return member.name;
    }
    return {};
}

std::optional<std::int64_t> EnumType::ValueOf(std::string_view name) const {
    for (const EnumMember& member : members) {
        if (member.name == name) return member.value;
    }
    return std::nullopt;
}

std::int64_t EnumType::Narrow(std::int64_t value) const {
    if (bytes >= 8) return value;
    std::int64_t mask = (std::int64_t(1) << (bytes * 8)) - 1;
    std::int64_t low = value & mask;
    bool negative = isSigned && (low >> (bytes * 8 - 1)) != 0;
    // In one signed byte, 200 has its top bit set and becomes 200 - 255 - 1 = -56.
    return negative ? low - mask - 1 : low;
}
