#include "engine/base/Enumeration.h"

#include <doctest/doctest.h>

namespace {
enum class Small : std::uint8_t { None, Big = 200 };
enum class Signed : std::int8_t { Minus = -1 };
}  // namespace
template <>
inline constexpr auto enumMembers<Small> = Members<Small>({{"None", 0}, {"Big", 200}});

TEST_CASE("a number wider than the enumeration keeps its low bits") {
    CHECK(EnumTypeOf<Small>().Narrow(256 + 200) == 200);
    CHECK(EnumTypeOf<Signed>().Narrow(255) == -1);
    CHECK(NameOf(Small::Big) == "Big");
    CHECK(EnumTypeOf<Small>().ValueOf("big") == std::nullopt);
}
