#include "sdk/Scripts/Highlighting/TiledAreaBase.h"

#include "engine/base/Vector2.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/PathGrid.h"

void TiledAreaBase::OnWake() {
    TiledGrid::OnWake();
    Map::onGridUpdate.Add(this, [this](Vector3, int, int, float) { UpdateGrid(); });
}

void TiledAreaBase::UpdateGrid() {
    // The ground keeps its size.
    if (IsInitialized()) return;
    const PathGrid::Graph& graph = *PathGrid::Active();
    Vector2 half(float(graph.Width()) / 2, float(graph.Depth()) / 2);
    Init({graph.Center().x - half.x, graph.Center().z - half.y}, graph.Width(), graph.Depth());
}
