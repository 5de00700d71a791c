#include "sdk/Scripts/Entities/Behaviours/EntityCitizen.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

// Whoever comes anew in each run isn't saved.
void EntityCitizen::Init() {
    IsTemporary = true;
}

void EntityCitizen::OnViewEnable() {
    Unit = GetViewComponentInChildren<TownUnit>();
    if (!Unit) return;
    if (Unit->appearanceNode) Unit->appearance = Unit->appearanceNode->GetComponent<UnitAppearance>();
    StartMoving();
}

void EntityCitizen::StartMoving() {
    Pending("EntityCitizen::GetTarget");
    if (Unit) Unit->MoveAroundGlobal(ViewObjectWorldPosition(), {2, 2});
}
