#include "sdk/Scripts/Highlighting/TiledArea.h"

#include <algorithm>
#include <iterator>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void TiledArea::Fields(FieldVisitor& fields) {
    TiledGrid::Fields(fields);
    fields("InvertSelection", InvertSelection)("Bare", Bare);
}

void TiledArea::OnWake() {
    TiledAreaBase::OnWake();
    Area::OnGlobalUnlocked.Add(this, &TiledArea::Recalculate);
}

// Areas are settled one after another; the last one counts.
void TiledArea::Recalculate(Area*, bool) {
    gathering.Stop();
    gathering = StartRoutine(this, Gather());
}

Routine TiledArea::Gather() {
    for (int frame = 0; frame < 2; ++frame) co_await NextFrame();
    Nodes nodes;
    for (const Ref<Area>& area : AreaManager::instance()->AllAreas()) {
        if (area->Unlocked() == InvertSelection || area->Mode == Area::AreaMode::Blocker) continue;
        std::ranges::copy_if(area->Nodes(), std::back_inserter(nodes), [this](const GraphNode* node) {
            Vector2 place(node->position.x, node->position.z);
            return std::ranges::none_of(Bare, [&](const Rect& bare) { return bare.Contains(place); });
        });
    }
    if (std::exchange(_isInit, true)) {
        ApplySoft(nodes);
    } else {
        Apply(nodes);
    }
}
