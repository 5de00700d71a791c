#include "sdk/Scripts/Map/Road/RoadSearcher.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Log.h"

namespace {

constexpr std::size_t mostVisited = 100;

auto FindCell(const std::vector<RoadSearcher::SharedNode>& nodes, const RoadPoint& cell) {
    return std::ranges::find_if(
        nodes, [&](const RoadSearcher::SharedNode& node) { return node->RoadPoint->Point == cell.Point; });
}

}  // namespace

RoadSearcher::RoadSearcher(RoadNetwork* road, SharedRoadPoint endPoint)
    : Road(road), EndPoint(std::move(endPoint)) {}

RoadSearcher::SharedNode RoadSearcher::MakeNode(const SharedRoadPoint& cell,
                                                const SharedNode& cameFrom) const {
    Vector2 left = EndPoint->Point - cell->Point;
    // Every step costs the same, whichever way it goes.
    float length = cameFrom ? cameFrom->LengthFromStart + Road->CellWidth : 0;
    return std::make_shared<RoadNode>(RoadNode{cell, length, cameFrom, std::abs(left.x) + std::abs(left.y)});
}

RoadSearcher::Cells RoadSearcher::FindPath(const SharedRoadPoint& start) {
    std::vector<SharedNode> open{MakeNode(start, nullptr)}, closed;
    while (!open.empty()) {
        // Of equals, the one that came first.
        std::ranges::stable_sort(open, {}, [](const SharedNode& node) { return node->FullLength(); });
        SharedNode node = open.front();
        if (node->RoadPoint->Point == EndPoint->Point) return GetPathForNode(node);
        open.erase(open.begin());
        closed.push_back(node);
        if (closed.size() > mostVisited) {
            Log::Info("too long way for me");
            return {};
        }
        for (const SharedNode& next : GetNeibours(node)) {
            if (FindCell(closed, *next->RoadPoint) != closed.end()) continue;
            auto known = FindCell(open, *next->RoadPoint);
            if (known == open.end()) {
                open.push_back(next);
            } else if (next->LengthFromStart < (*known)->LengthFromStart) {
                (*known)->CameFrom = node;
                (*known)->LengthFromStart = next->LengthFromStart;
            }
        }
    }
    return {};
}

std::vector<RoadSearcher::SharedNode> RoadSearcher::GetNeibours(const SharedNode& node) const {
    std::vector<SharedNode> found;
    float width = Road->CellWidth, height = Road->CellHeight;
    for (Vector2 side : {Vector2(width, 0), {-width, 0}, {0, -height}, {0, height}}) {
        auto cell = std::make_shared<RoadPoint>(node->RoadPoint->Point + side, Road.Get());
        if (cell->IsAvailible()) found.push_back(MakeNode(cell, node));
    }
    return found;
}

RoadSearcher::Cells RoadSearcher::GetPathForNode(SharedNode node) {
    Cells path;
    for (; node; node = node->CameFrom) path.push_back(node->RoadPoint);
    return path;
}
