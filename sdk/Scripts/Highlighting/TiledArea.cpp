#include "sdk/Scripts/Highlighting/TiledArea.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void TiledArea::Fields(FieldVisitor& fields) {
    TiledGrid::Fields(fields);
    fields("InvertSelection", InvertSelection);
}

void TiledArea::OnWake() {
    TiledGrid::OnWake();
    Area::OnGlobalUnlocked.Add(this, &TiledArea::Recalculate);
}

void TiledArea::Update() {
    if (!std::exchange(isChanged, false)) return;
    Nodes nodes;
    for (const Ref<Area>& area : AreaManager::instance()->AllAreas()) {
        if (area->Unlocked() == InvertSelection) continue;
        nodes.insert(nodes.end(), area->Nodes().begin(), area->Nodes().end());
    }
    if (std::exchange(_isInit, true)) {
        ApplySoft(nodes);
    } else {
        Apply(nodes);
    }
}
