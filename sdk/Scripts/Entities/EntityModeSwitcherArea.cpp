#include "sdk/Scripts/Entities/EntityModeSwitcherArea.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Zones/Area.h"

void EntityModeSwitcherArea::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Switcher", Switcher)("Area", Area);
}

void EntityModeSwitcherArea::OnEnabled() {
    if (!Area) return;
    Area->OnUnlocked.Add(this, &EntityModeSwitcherArea::OnUnlocked);
    // It may have been opened before.
    OnUnlocked(Area->Unlocked());
}

void EntityModeSwitcherArea::OnDisabled() {
    if (Area) Area->OnUnlocked.Remove(this, &EntityModeSwitcherArea::OnUnlocked);
}

void EntityModeSwitcherArea::OnUnlocked(bool isUnlocked) {
    Switcher->SetMode(isUnlocked ? 1 : 0);
}
