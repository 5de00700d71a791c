#pragma once

// Which components of the town scene wake first, and are updated first in each frame. Everything else has
// order 0 and may read the current player while it wakes.
namespace WakeOrder {

constexpr int Materials = -1000;
constexpr int DataManager = -900;
constexpr int Clocks = -800;
constexpr int BundleManager = -700;
constexpr int Delay = -600;
constexpr int Economy = -500;
constexpr int Player = -400;
constexpr int PathGrid = -300;
constexpr int Plugins = -200;

}  // namespace WakeOrder
