#include "game/Models/ZoneBorder/ZoneTag.h"

#include "engine/base/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Zones/Area.h"

void ZoneTag::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("owner", owner)("price", price);
}

void ZoneTag::OnWake() {
    if (!owner) owner = GetObject()->GetComponentInParent<Area>();
}

void ZoneTag::OnEnabled() {
    Area::OnGlobalUnlocked.Add(this, &ZoneTag::OnUnlocked);
}

void ZoneTag::OnDisabled() {
    Area::OnGlobalUnlocked.Remove(this, &ZoneTag::OnUnlocked);
}

void ZoneTag::Set(Area* area) {
    owner = area;
    Apply();
}

void ZoneTag::Apply() {
    if (!owner) return;
    price->text = std::to_string(owner->BasicPrice());
}

// Land that was paid for and only takes its time has no price any more. And where a building is being placed,
// the tag would cover its buttons.
void ZoneTag::Update() {
    auto sign = GetComponent<Canvas>();
    if (sign && owner) sign->SetEnabled(owner->UnlockFinishTime() <= 0 && !Map::IsDragging());
}
