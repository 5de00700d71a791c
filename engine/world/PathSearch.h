#pragma once

#include <cstdint>
#include <functional>
#include <vector>

// A plain step from one cell to the next.
constexpr int PathStepCost = 100;

// The cheapest way in steps to the four neighbours, over cells that are numbered like those of a GridGraph:
// every cell from the first to the last, or none at all. `extraCost` says what it costs to enter a cell
// beyond the step itself; a cell with less than zero is never entered. Of ways that cost the same, one with
// long straight runs is preferred.
std::vector<int> SearchPath(int width, int depth, int start, int end,
                            const std::function<std::int64_t(int cell)>& extraCost);
