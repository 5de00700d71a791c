#include "sdk/Scripts/Zones/AreaSavedata.h"

#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void AreaSavedata::OnWake() {
    PlayerStored::OnWake();
    ::Player::OnAfterLoaded.Add(this, &AreaSavedata::ApplyAreas);
}

JsonObject AreaSavedata::Serialize() {
    if (!AreaManager::instance()) return currentData;
    JsonArray records;
    for (const Ref<Area>& area : AreaManager::instance()->AllAreas()) {
        if (area->Mode == Area::AreaMode::Blocker) continue;
        if (JsonObject record = area->Serialize()) records.Add(record);
    }
    unknown.WriteTo({{"o", records}});
    JsonObject data = records.Count() > 0 ? JsonObject{{"o", records}} : JsonObject(nullptr);
    if (::Player::Active()->IsCurrent()) currentData = data;
    return data;
}

void AreaSavedata::Deserialize(const JsonObject& data) {
    if (::Player::Active()->IsCurrent()) currentData = data;
    AreaManager* manager = AreaManager::instance();
    if (!manager) return;
    for (const Ref<Area>& area : manager->AllAreas()) area->BeforeDeserialize();
    JsonArray records = JSONHelper::Get<JsonArray>(data, "o");
    unknown.Clear();
    for (int i = records.Count() - 1; i >= 0; --i) {
        if (!Area::Deserialize(records[i])) unknown.Keep("o", records[i]);
    }
    manager->Apply();
}

void AreaSavedata::OnActivated() {
    Deserialize(currentData);
}

void AreaSavedata::ApplyAreas(::Player* player, bool) {
    if (player == Player && AreaManager::instance()) AreaManager::instance()->Apply();
}
