#pragma once

#include <memory>
#include <vector>

#include "sdk/Scripts/Map/Road/RoadNetwork.h"

// Looks for a run of cells that may be laid between two cells of a network.
class RoadSearcher {
public:
    struct RoadNode;
    using SharedNode = std::shared_ptr<RoadNode>;
    using Cells = RoadNetwork::Cells;

    struct RoadNode {
        SharedRoadPoint RoadPoint;
        float LengthFromStart = 0;
        SharedNode CameFrom;
        float LengthToEnd = 0;
        float FullLength() const { return LengthFromStart + LengthToEnd; }
    };

    Ref<RoadNetwork> Road;
    SharedRoadPoint EndPoint;

    RoadSearcher(RoadNetwork* road, SharedRoadPoint endPoint);

    // From the end back to the start; empty when there is no way, or only a very long one.
    Cells FindPath(const SharedRoadPoint& start);
    // Cells beside it that may be laid.
    std::vector<SharedNode> GetNeibours(const SharedNode& node) const;
    static Cells GetPathForNode(SharedNode node);

private:
    SharedNode MakeNode(const SharedRoadPoint& cell, const SharedNode& cameFrom) const;
};
