#include "game/christmas/EntitySnowman.h"

#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/christmas/EntitySanta.h"
#include "game/christmas/EntitySleds.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

void EntitySnowman::Init() {
    EntityFestiveCitizen::Init();
    EntityNPC::OnGlobalSold.Add(this, &EntitySnowman::Sold);
    if (map) map->OnSelectFirst.Add(this, [this](bool) { return OnTap(); });
}

void EntitySnowman::OnViewEnable() {
    EntityFestiveCitizen::OnViewEnable();
    // It stands like a building.
    ViewGameObject()->layer = LayersManager::clickableLayer;
}

void EntitySnowman::OnAfterStateChanged(EntityState newState) {
    // It was placed with a wish, and nobody can fulfil that now.
    if (newState == EntityState::UPGRADE) CancelQuest();
    EntityFestiveCitizen::OnAfterStateChanged(newState);
}

bool EntitySnowman::CanTakeQuest() const {
    return !IsBuilding() && EntityFestiveCitizen::CanTakeQuest();
}

// ---- Taps ----

bool EntitySnowman::OnTap() {
    if (IsBuilding()) {
        SendToSanta();
        return true;
    }
    if (Quest) UIMobsInterface::Show(this);
    return Quest != nullptr;
}

void EntitySnowman::SendToSanta() {
    Ref<EntitySanta> santa = Controller->GetEntity<EntitySanta>();
    if (!santa) return;
    if (santa->ViewObject) return santa->GetData<ComponentMapObjectData>()->OnObjectSelect();
    SoaringText::Say(Language::Get("tut5SantaFirst"));
    Ref<EntitySleds> sleds = Controller->GetEntity<EntitySleds>();
    if (sleds && sleds->ViewObject) GameCamera::instance()->ShowObject(sleds->ViewGameObject());
}

// ---- It grows ----

void EntitySnowman::Sold(EntityNPC* character, SharedQuest wish) {
    if (!dynamic_cast<EntitySanta*>(character) || character->Controller != Controller || !IsBuilding())
        return;
    ItemList items = _QuestHelper::ToItems(wish->tasks);
    for (const SharedItem& item : items) Extensions::AddOnce(ItemsAcquired, item->id());
    OnItemAcquired(items);
}

// ---- Saves ----

JsonObject EntitySnowman::Serialize() {
    JsonObject record = EntityFestiveCitizen::Serialize();
    if (record && IsBuilding()) record.Set("i", _ISerializeableHelpers::ToJsonArray(ItemsAcquired));
    return record;
}

void EntitySnowman::Deserialize(const JsonObject& record) {
    EntityFestiveCitizen::Deserialize(record);
    ItemsAcquired.clear();
    for (const LooseValue& id : JSONHelper::Get<JsonArray>(record, "i"))
        ItemsAcquired.push_back(Extensions::Cast(id, -1));
}
