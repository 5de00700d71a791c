#pragma once

#include "engine/base/Enumeration.h"
#include "engine/base/Flags.h"

// How a window behaves beside others. Flags.
enum class WindowSettings {
    Normal = 0,
    // Only a forced close-all closes it.
    ManualCloseOnly = 1,
    NoCloseallOnOpen = 2,
    HideDarkBack = 4,
    // The backdrop is invisible and still catches taps.
    UseTransparentBack = 8,
    AllowZoom = 16,
    UseVignetteBack = 32,
    HideMainUI = 64,
    // Nothing asks for this one and CloseByAnyOpen yet.
    AllowDrag = 128,
    // Never in the way of others.
    Secondary = 256,
    CloseByAnyOpen = 512,
    // ManualCloseOnly, NoCloseallOnOpen, HideDarkBack and AllowZoom. A window with any of them counts as one.
    Popup = 23
};
template <>
inline constexpr bool isFlags<WindowSettings> = true;
template <>
inline constexpr auto enumMembers<WindowSettings> = Members<WindowSettings>({{"Normal", 0},
                                                                             {"ManualCloseOnly", 1},
                                                                             {"NoCloseallOnOpen", 2},
                                                                             {"HideDarkBack", 4},
                                                                             {"UseTransparentBack", 8},
                                                                             {"AllowZoom", 16},
                                                                             {"UseVignetteBack", 32},
                                                                             {"HideMainUI", 64},
                                                                             {"AllowDrag", 128},
                                                                             {"Secondary", 256},
                                                                             {"CloseByAnyOpen", 512},
                                                                             {"Popup", 23}});
