#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>

// Names of an enumeration's members, for texts, content and saves. Stated next to the enumeration:
//
//     enum class FuncMode { Any, All };
//     template <> inline constexpr auto enumMembers<FuncMode> = Members<FuncMode>({{"Any", 0}, {"All", 1}});
struct EnumMember {
    std::string_view name;
    std::int64_t value;
};

template <class E>
inline constexpr std::array<EnumMember, 0> enumMembers{};

template <class E, std::size_t count>
constexpr std::array<EnumMember, count> Members(const EnumMember (&members)[count]) {
    static_assert(std::is_enum_v<E>);
    return std::to_array(members);
}

// What code that does not know the enumeration at compile time needs of it.
struct EnumType {
    std::span<const EnumMember> members;
    int bytes;
    bool isSigned;

    // The name of the member with this value; empty when there is none.
    std::string_view NameOf(std::int64_t value) const;
    // Exact letter case.
    std::optional<std::int64_t> ValueOf(std::string_view name) const;
    // The low bits that the enumeration can hold.
    std::int64_t Narrow(std::int64_t value) const;
};

template <class E>
const EnumType& EnumTypeOf() {
    using Underlying = std::underlying_type_t<E>;
    static constexpr EnumType type{enumMembers<E>, int(sizeof(E)), std::is_signed_v<Underlying>};
    return type;
}

template <class E>
std::string_view NameOf(E value) {
    return EnumTypeOf<E>().NameOf(std::int64_t(value));
}
