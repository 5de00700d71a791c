#include "game/Models/ZoneBorder/ZoneTag.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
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
    if (owner) price->text = std::to_string(owner->BasicPrice());
}
