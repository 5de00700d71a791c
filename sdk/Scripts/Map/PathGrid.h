#pragma once

#include <functional>
#include <vector>

#include "engine/base/Rect.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/world/GridGraph.h"
#include "sdk/Scripts/Map/GraphNode.h"

// Which cells a way may use.
struct PathRules {
    // Only cells that carry one of these tags; empty means all.
    std::vector<GroundTag> tags;
    // What each step beside them costs beyond a plain one; below 0 there is none.
    int strayCost = -1;
    // Not those at the edge of such ground: a wide road is driven along its middle.
    bool keepsInside = false;
    // What else must hold, if anything.
    std::function<bool(const GraphNode&)> isAllowed;

    bool Allow(const GraphNode& node) const;
    // Beyond a plain step; below 0 for a cell that isn't allowed.
    std::int64_t ExtraCost(const GraphNode& node) const;

private:
    bool HasTag(const GraphNode* node) const;
};

// The town's ground as cells. It is ready as soon as it wakes.
class PathGrid : public Component {
public:
    using Graph = GridGraph<GraphNode>;

    int width = 50;
    int depth = 50;
    // x, z, width and depth of where nobody walks or builds, such as water.
    std::vector<Rect> blocked;

    Graph graph;

    // None before the town's scene is there.
    static Graph* Active() { return instance ? &instance->graph : nullptr; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Every cell on the way between two points of the world; empty when there is none. It begins and ends on
    // the allowed cells nearest to the points, and leads around buildings where it can.
    static std::vector<GraphNode*> FindPath(const Vector3& from, const Vector3& to,
                                            const PathRules& rules = {});

private:
    inline static Instance<PathGrid> instance;
};
