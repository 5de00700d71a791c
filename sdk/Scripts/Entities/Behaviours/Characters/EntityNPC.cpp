#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Hooks.h"
#include "engine/scene/Pool.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* poolName = "Mobs";

}  // namespace

void EntityNPC::Init() {
    EntityBase::Init();
    map = GetData<ComponentMapObjectData>();
    if (map) {
        map->IsDynamic = true;
        map->SetIsDraggable(false);
    }
    OnNPCCreate(this);
}

void EntityNPC::Destroy(bool isClearing, bool removeViewObject) {
    CancelQuest();
    OnNPCDestroy(this);
    EntityBase::Destroy(isClearing, removeViewObject);
}

// ---- The wish ----

bool EntityNPC::CheckComplete() {
    return Quest && GetPlayer()->Tasks->QuestComplete(Quest);
}

bool EntityNPC::TryCompleteQuest() {
    if (!CheckComplete()) return false;
    SharedQuest done = Quest;
    TakeReward();
    CompleteQuest();
    Extensions::Tell(OnGlobalSold, this, done);
    Extensions::Tell(OnSold, this, done);
    return true;
}

void EntityNPC::TakeReward() {
    for (const SharedReward& reward : Quest->rewards)
        reward->Give(ViewGameObject(), GetRewardVisibility(*reward));
}

DisplayType EntityNPC::GetRewardVisibility(const QuestReward& reward) const {
    Ref<ItemDatabase> items = ItemDatabase::instance();
    if (reward.IsHidden() || !reward.Data()) return DisplayType::DoNotShow;
    auto settings = std::ranges::find(items->categorySettings, reward.Data()->Category,
                                      &ItemDatabase::CategorySettings::category);
    return settings == items->categorySettings.end() ? DisplayType::Normal : settings->DropEffect;
}

bool EntityNPC::TryRejectQuest() {
    SharedQuest refused = Quest;
    if (!refused || !GetPlayer()->Tasks->QuestReject(refused)) return false;
    CompleteQuest();
    OnGlobalRejected(this, refused);
    OnRejected(this, refused);
    return true;
}

bool EntityNPC::CancelQuest() {
    if (!Quest) return false;
    GetPlayer()->Tasks->QuestCancel(Quest);
    CompleteQuest();
    return true;
}

void EntityNPC::CompleteQuest() {
    Quest = nullptr;
    isMoving = false;
}

// ---- Walks ----

void EntityNPC::Pause() {
    if (!unit) return;
    unit->IsPaused = true;
    StopMoving();
    if (unit->appearance) unit->appearance->OnPause();
}

void EntityNPC::Unpause(bool startMoving) {
    if (!unit) return;
    unit->IsPaused = false;
    if (startMoving) StartMoving();
}

void EntityNPC::OnStop(Unit* stopped) {
    if (std::exchange(isMoving, false)) {
        if (map) map->IsClickableReset(this);
        OnGlobalArrived(this);
        OnArrived(this);
    }
    if (Quest && stopped) OnQuestRemind(this, Quest, true);
}

void EntityNPC::StartMoving() {
    if (unit && !unit->IsMoving && Quest && ViewObject) OnQuestRemind(this, Quest, true);
}

void EntityNPC::StopMoving() {
    if (unit && unit->IsMoving) unit->StopWalking();
}

void EntityNPC::Halt() {
    if (!unit) return;
    unit->OnStop.Remove(this, &EntityNPC::OnStop);
    unit->Stop();
    unit->OnStop.Add(this, &EntityNPC::OnStop);
}

// ---- View: people come and go, so their looks are used again ----

SceneObject* EntityNPC::ViewObjectInstantiate(const ::EntityData* row) {
    if (!row->prefab) return nullptr;
    SceneObject* view = Pools::Get(poolName)->Spawn(row->prefab);
    view->SetActive(false);
    unit = view->GetComponent<TownUnit>();
    if (unit) unit->InitManual();
    return view;
}

void EntityNPC::ViewObjectDestructor() {
    Ref<SceneObject> view = ViewGameObject();
    ViewObject->Entity = nullptr;
    ViewObject->HideFoundation();
    // At once, or the next one would wear them.
    Bubbles::HideAll(view, false);
    Pool* pool = Pools::Find(poolName);
    if (!pool || !pool->Despawn(view)) ::Destroy(view);
}

void EntityNPC::OnViewEnable() {
    EntityBase::OnViewEnable();
    if (unit) unit->OnStop.Add(this, &EntityNPC::OnStop);
}

void EntityNPC::OnViewDisable() {
    EntityBase::OnViewDisable();
    if (unit) unit->OnStop.Remove(this, &EntityNPC::OnStop);
    unit = nullptr;
}

// ---- Saves ----

JsonObject EntityNPC::Serialize() {
    JsonObject record = EntityBase::Serialize();
    if (record && Quest) record.Set("qst", Quest->Serialize());
    return record;
}

void EntityNPC::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    JsonObject saved = JSONHelper::Get<JsonObject>(record, "qst");
    if (!saved) return;
    // A damaged one is no reason to refuse the town.
    Hooks::Guard("Reading a wish", this, [&] { Quest = GetPlayer()->Tasks->AddQuest(saved); });
    // What he asked for may not exist any more.
    if (Quest && Quest->tasks.empty()) GetPlayer()->Tasks->QuestCancel(std::exchange(Quest, nullptr));
}
