#include "engine/world/PathSearch.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <queue>

namespace {

struct Candidate {
    std::int64_t total;
    // Counts up: what was found last goes on first, so that runs stay straight.
    int order;
    int cell;

    bool operator<(const Candidate& other) const {
        return total != other.total ? total > other.total : order < other.order;
    }
};

}  // namespace

std::vector<int> SearchPath(int width, int depth, int start, int end,
                            const std::function<std::int64_t(int)>& extraCost) {
    constexpr std::int64_t unknown = std::numeric_limits<std::int64_t>::max();
    std::vector<std::int64_t> costs(std::size_t(width) * std::size_t(depth), unknown);
    std::vector<int> cameFrom(costs.size(), -1);
    auto left = [&](int cell) {
        int steps = std::abs(cell % width - end % width) + std::abs(cell / width - end / width);
        return std::int64_t(steps) * PathStepCost;
    };

    std::priority_queue<Candidate> open;
    int found = 0;
    costs[std::size_t(start)] = 0;
    open.push({left(start), found, start});
    while (!open.empty()) {
        Candidate next = open.top();
        open.pop();
        int cell = next.cell;
        std::int64_t cost = costs[std::size_t(cell)];
        // A cheaper way to it was found meanwhile.
        if (next.total > cost + left(cell)) continue;
        if (cell == end) break;
        auto enter = [&](int neighbour) {
            std::int64_t extra = extraCost(neighbour);
            if (extra < 0 || cost + PathStepCost + extra >= costs[std::size_t(neighbour)]) return;
            costs[std::size_t(neighbour)] = cost + PathStepCost + extra;
            cameFrom[std::size_t(neighbour)] = cell;
            open.push({costs[std::size_t(neighbour)] + left(neighbour), ++found, neighbour});
        };
        int x = cell % width, z = cell / width;
        if (x > 0) enter(cell - 1);
        if (x < width - 1) enter(cell + 1);
        if (z > 0) enter(cell - width);
        if (z < depth - 1) enter(cell + width);
    }

    std::vector<int> path;
    if (costs[std::size_t(end)] == unknown) return path;
    for (int cell = end; cell >= 0; cell = cameFrom[std::size_t(cell)]) path.push_back(cell);
    std::reverse(path.begin(), path.end());
    return path;
}
