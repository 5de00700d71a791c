#pragma once

#include <cstdint>

// What the server of the banners is told. The numbers are sent.
enum class RouterEvent : std::uint8_t {
    NONE,
    FIRST,
    LOGIN,
    SHOWB,
    CLICK,
    SEX,
    BDATE,
    BUY,
    LEVEL,
    REMOTECONFIG
};
