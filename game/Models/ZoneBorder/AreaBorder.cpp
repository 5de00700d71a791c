#include "game/Models/ZoneBorder/AreaBorder.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Zones/Area.h"

void AreaBorder::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Dependencies", Dependencies)("Mode", Mode);
}

void AreaBorder::OnWake() {
    // Also while it is hidden, so that it can come back.
    for (const Ref<Area>& area : Dependencies) {
        if (area) area->OnUnlocked.Add(this, &AreaBorder::Check);
    }
}

void AreaBorder::Check(bool) {
    GetObject()->SetActive(std::ranges::any_of(Dependencies, [this](const Ref<Area>& area) {
        if (!area) return false;
        return Mode == ShowMode::ShowWhenOpenable ? area->EnabledForOpen() : !area->Unlocked();
    }));
}
