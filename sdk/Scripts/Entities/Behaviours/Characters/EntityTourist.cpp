#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"

#include "engine/base/Random.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Other/SpriteSetter.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Units/TouristSpawner.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// For now, or for good.
bool IsLeaving(EntityState state) {
    return state == EntityState::MOVE || state == EntityState::ATTACK;
}

EntityBase* AsEntity(ITouristTarget* place) {
    return dynamic_cast<EntityBase*>(place);
}

}  // namespace

int EntityTourist::QuestsMax() const {
    return TouristSpawner::Instance->MaxTaskAsked;
}

int EntityTourist::WaitTime() const {
    const TouristSpawner& spawner = *TouristSpawner::Instance;
    return QuestsComplete < QuestsMax() ? spawner.TimeBetweenTasks : spawner.TimeBeforeReturn;
}

// ---- His place and his wish ----

EntityTourist* EntityTourist::GetTourist(const ITouristTarget* place) {
    auto* entity = dynamic_cast<const EntityBase*>(place);
    if (!entity) return nullptr;
    return entity->Controller->GetEntity<EntityTourist>([place](EntityBase* tourist) {
        return static_cast<EntityTourist*>(tourist)->currentTarget == place;
    });
}

void EntityTourist::TakeQuest(bool sendTo) {
    if (Quest || Clocks::time < nextTimer || animRoutine.IsRunning() || QuestsComplete >= QuestsMax()) return;
    std::vector<ITouristTarget*> places = Controller->GetEntities<ITouristTarget>();
    std::erase_if(places, [this](ITouristTarget* place) { return !place->CanGetTask(this); });
    SendTo(Extensions::GetRandom(places), sendTo);
}

void EntityTourist::SendTo(ITouristTarget* target, bool sendTo) {
    FreeCurrentTarget();
    if (!Claim(target, nullptr)) return StartTimer();
    if (sendTo) TrySendToQuest(false);
}

bool EntityTourist::Claim(ITouristTarget* target, const ItemData* preferedItem) {
    if (!target || !target->CanGetTask(this)) return false;
    if (Quest) GetPlayer()->Tasks->QuestCancel(Quest);
    Quest = target->GetTask(preferedItem);
    if (!Quest) return false;
    currentTarget = target;
    currentTarget->OnTaskChanged.Add(this, &EntityTourist::OnTaskChanged);
    ShowWish();
    return true;
}

void EntityTourist::FreeCurrentTarget() {
    if (currentTarget) currentTarget->OnTaskChanged.Remove(this, &EntityTourist::OnTaskChanged);
    currentTarget = nullptr;
}

void EntityTourist::OnTaskChanged() {
    const ItemData* wanted = WantedItem();
    Ref<ITouristTarget> place = currentTarget;
    FreeCurrentTarget();
    if (!Claim(place, wanted)) return CompleteQuest();
    OnQuestRemind(this, Quest, true);
}

const ItemData* EntityTourist::WantedItem() const {
    return Quest && !Quest->tasks.empty() ? Quest->tasks.front()->Data() : nullptr;
}

void EntityTourist::ShowWish() {
    SetFeedingImage(WantedItem() ? WantedItem()->icon : nullptr);
}

void EntityTourist::SetFeedingImage(const Sprite* icon) {
    if (!setter) return;
    setter->Set(icon);
    setter->GetObject()->SetActive(icon != nullptr);
}

bool EntityTourist::TryCompleteQuest() {
    Ref<ITouristTarget> place = currentTarget;
    if (!EntityNPC::TryCompleteQuest()) return false;
    CountQuest();
    GoOn(place);
    return true;
}

bool EntityTourist::TryRejectQuest() {
    if (!EntityNPC::TryRejectQuest()) return false;
    CountQuest();
    GoOn(nullptr);
    return true;
}

bool EntityTourist::CancelQuest() {
    if (!EntityNPC::CancelQuest()) return false;
    GoOn(nullptr);
    return true;
}

void EntityTourist::CountQuest() {
    ++QuestsComplete;
    nextTimer = Clocks::time + WaitTime();
}

void EntityTourist::CompleteQuest() {
    EntityNPC::CompleteQuest();
    FreeCurrentTarget();
    ShowWish();
    StartTimer();
}

// ---- Waiting ----

void EntityTourist::StartTimer() {
    if (nextTimer <= 0) nextTimer = Clocks::time + WaitTime();
    if (!timer.IsRunning()) timer = StartRoutine(Controller, doTimer());
}

Routine EntityTourist::doTimer() {
    co_await NextFrame();
    while (Clocks::time < nextTimer || animRoutine.IsRunning()) {
        co_await Seconds(1);
        nextTimer = Clocks::Limited(nextTimer, WaitTime());
    }
    timer = {};
    nextTimer = 0;
    if (QuestsComplete >= QuestsMax()) QuestsComplete = 0;
    if (!ViewObject) ViewObjectCreate(TouristSpawner::Instance->EnterPoint);
    TakeQuest(true);
}

// ---- Walks ----

bool EntityTourist::TrySendToQuest(bool instant) {
    if (!currentTarget || !Quest || !unit) return false;
    StateChange(EntityState::NONE);
    isMoving = true;
    if (instant) {
        StopMoving();
        SetViewObjectPosition(currentTarget->GetTargetPosition());
        OnStop(unit);
    } else {
        WalkTo(currentTarget->GetTargetPosition());
    }
    return true;
}

void EntityTourist::StartMoving() {
    TrySendToQuest(false);
    EntityNPC::StartMoving();
}

void EntityTourist::StopMoving() {
    onStopResume.Stop();
    Halt();
}

void EntityTourist::WalkTo(const Vector3& point) {
    StopMoving();
    if (unit->Move(point)) return;
    StopMoving();
    isMoving = false;
    OnStop(unit);
}

void EntityTourist::OnStop(Unit* stopped) {
    EntityNPC::OnStop(stopped);
    if (CurrentEntityState() == EntityState::ATTACK) return Destroy(false, true);
    if (CurrentEntityState() == EntityState::MOVE) {
        StartTimer();
        ClickerObjectBase::PlayPuff(ViewObjectWorldPosition(), "Puff");
        return ViewObjectDestroy();
    }
    // While the player talks to him he stays.
    if (unit->IsPaused || onStopResume.IsRunning()) return;
    onStopResume = Extensions::CallTimeout(
        unit, [this] { Stroll(); }, Random::Range(8.0f, 15.0f));
}

// In his own place, or beside that of somebody else.
void EntityTourist::Stroll() {
    onStopResume = {};
    if (currentTarget) return WalkTo(currentTarget->GetTargetPosition());
    ITouristTarget* place = Extensions::GetRandom(Controller->GetEntities<ITouristTarget>());
    place ? WalkTo(place->GetTargetNearPosition()) : OnStop(unit);
}

void EntityTourist::GoOn(ITouristTarget* place) {
    if (!unit) return;
    StopMoving();
    if (EntityBase* entity = AsEntity(place); entity && unit->appearance)
        unit->appearance->TurnToward(entity->ViewObjectWorldPosition());
    animRoutine.Stop();
    animRoutine = StartRoutine(ViewObject, WalkAround(place));
}

Routine EntityTourist::WalkAround(Ref<ITouristTarget> place) {
    if (place) co_await place->TaskComplete(this);
    co_await NextFrame();
    animRoutine = {};
    if (QuestsComplete < QuestsMax()) {
        StateChange(EntityState::IDLE);
        OnStop(unit);
    } else {
        StateChange(EntityState::MOVE);
        WalkTo(TouristSpawner::Instance->ExitPoint);
    }
}

void EntityTourist::Leave() {
    if (!ViewObject) return Destroy(false, true);
    IsTemporary = true;
    animRoutine.Stop();
    StateChange(EntityState::ATTACK);
    EntityNPC::CancelQuest();
    timer.Stop();
    WalkTo(TouristSpawner::Instance->ExitPoint);
}

void EntityTourist::FollowTarget(bool&) {
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    if (dragged && currentTarget && dragged->Entity() == AsEntity(currentTarget))
        WalkTo(currentTarget->GetTargetPosition());
}

EntityState EntityTourist::OnStateChanged(EntityState newState) {
    // His own joy and the way out aren't for others to end.
    if (!ViewObject || IsInitializing() || IsLeaving(newState) || animRoutine.IsRunning()) return newState;
    if (newState == EntityState::IDLE) {
        StopMoving();
        CancelQuest();
    } else if (CurrentEntityState() == EntityState::IDLE && !Quest && QuestsComplete < QuestsMax()) {
        nextTimer = 0;
        if (GetPlayer()->Loaded()) TakeQuest(true);
    }
    return newState;
}

// ---- View ----

SceneObject* EntityTourist::ViewObjectInstantiate(const ::EntityData* row) {
    TakeQuest(false);
    if (!Quest) StartTimer();
    bool isAway = !Quest && QuestsComplete >= QuestsMax();
    return isAway ? nullptr : EntityNPC::ViewObjectInstantiate(row);
}

void EntityTourist::OnViewEnable() {
    setter = GetViewComponentInChildren<SpriteSetter>();
    ShowWish();
    EntityNPC::OnViewEnable();
    Map::BeforeDragEnd.Add(this, &EntityTourist::FollowTarget);
    if (TrySendToQuest(false)) return;
    StateChange(EntityState::IDLE);
    GoOn(nullptr);
}

void EntityTourist::OnViewDisable() {
    Map::BeforeDragEnd.Remove(this, &EntityTourist::FollowTarget);
    EntityNPC::OnViewDisable();
    CancelQuest();
    animRoutine.Stop();
}

// ---- Saves ----

void EntityTourist::Start() {
    EntityNPC::Start();
    // Everybody is there by now: he asks again where he stood.
    Ref<EntityBase> place = Controller->GetEntityByID(JSONHelper::Get<std::uint16_t>(JSONData, "trg", 0));
    Claim(dynamic_cast<ITouristTarget*>(place.Get()),
          ItemDatabase::instance()->Item(JSONHelper::Get(JSONData, "itm", -1)));
}

// Without the wish itself, which is made anew.
JsonObject EntityTourist::Serialize() {
    JsonObject record = EntityBase::Serialize();
    if (const ItemData* wanted = WantedItem()) record.Set("itm", wanted->id);
    if (nextTimer >= Clocks::time) record.Set("nxt", nextTimer);
    if (QuestsComplete > 0) record.Set("r", QuestsComplete);
    if (EntityBase* place = AsEntity(currentTarget)) record.Set("trg", place->ID());
    return record;
}

void EntityTourist::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    QuestsComplete = JSONHelper::Get(record, "r", QuestsComplete);
    nextTimer = JSONHelper::Get<std::int64_t>(record, "nxt", 0);
    if (Clocks::time < nextTimer) return;
    QuestsComplete = 0;
    nextTimer = 0;
}
