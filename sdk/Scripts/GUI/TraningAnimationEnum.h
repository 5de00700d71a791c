#pragma once

#include "engine/base/Enumeration.h"

// The animations that show how something is done.
enum class TraningAnimationEnum : std::uint8_t {
    FieldLogic,
    SowFields,
    HarvestFields,
    BuyAnimal,
    FeedAnimal,
    CollectAnimal,
    StartFactory
};
template <>
inline constexpr auto enumMembers<TraningAnimationEnum> = Members<TraningAnimationEnum>({{"FieldLogic", 0},
                                                                                         {"SowFields", 1},
                                                                                         {"HarvestFields", 2},
                                                                                         {"BuyAnimal", 3},
                                                                                         {"FeedAnimal", 4},
                                                                                         {"CollectAnimal", 5},
                                                                                         {"StartFactory",
                                                                                          6}});
