#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirate.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirateZone.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/User/Player.h"

void EntityPirate::Fields(FieldVisitor& fields) {
    EntityCitizen::Fields(fields);
    fields("level", level);
}

void EntityPirate::Init() {
    EntityCitizen::Init();
    if (map) map->OnSelectFirst.Add(this, &EntityPirate::OnTap);
}

bool EntityPirate::OnTap(bool) {
    if (GetPlayer()->level() >= level) return false;
    SoaringText::SayLevel(level, 0);
    return true;
}

void EntityPirate::OnViewEnable() {
    if (auto* zone = Extensions::GetRandom(Controller->GetEntities<EntityPirateZone>()))
        SetViewObjectPosition(zone->ViewObjectPosition());
    EntityCitizen::OnViewEnable();
}

bool EntityPirate::CanTakeQuest() const {
    return !Quest && MainGenerator() && GetPlayer()->Tasks->GotPremade(MainGenerator());
}

void EntityPirate::GetTarget(EntityBase* previous) {
    // Sent to where he stands he would never walk again.
    auto isElsewhere = [this, previous](EntityBase* zone) {
        return zone != previous && (zone->ViewObjectPosition() - ViewObjectPosition()).SquaredLength() > 1;
    };
    SetTarget(Extensions::GetRandom(Controller->GetEntities<EntityPirateZone>(isElsewhere)));
}

void EntityPirate::OnStop(Unit* stopped) {
    if (stopped && stopped->IsMoving) return;
    // He doesn't remind of his wish.
    EntityNPC::OnStop(nullptr);
    SetTarget(nullptr);
    StandAndWait();
}
