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
    // His next wish comes once he is served, or with the level that it is for.
    ::Player::OnLevelUp.Add(this, [this](::Player*) { TakeQuest(); });
    OnSold.Add(this, [this](EntityNPC*, const SharedQuest&) { TakeQuest(); });
}

bool EntityPirate::OnTap(bool) {
    if (GetPlayer()->level() >= level) return false;
    if (auto message = SoaringText::instance()) message->Init(level, 0);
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

EntityBase* EntityPirate::GetTarget(EntityBase* previous) {
    return Extensions::GetRandom(
        Controller->GetEntities<EntityPirateZone>([previous](EntityBase* zone) { return zone != previous; }));
}
