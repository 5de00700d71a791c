#pragma once

#include <vector>

#include "engine/base/Rect.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/world/GridGraph.h"
#include "sdk/Scripts/Map/GraphNode.h"

// The town's ground as cells. It is ready as soon as it wakes.
class PathGrid : public Component {
public:
    using Graph = GridGraph<GraphNode>;

    int width = 50;
    int depth = 50;
    // x, z, width and depth of what nobody walks on, such as water.
    std::vector<Rect> blocked;

    Graph graph;

    // None before the town's scene is there.
    static Graph* Active() { return instance ? &instance->graph : nullptr; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // ---- Which cells are joined by ways. Looked up again when somebody asks after a change ----
    static void ForgetAreas();
    static void FindAreas();

private:
    inline static Instance<PathGrid> instance;
    bool areAreasKnown = false;
};
