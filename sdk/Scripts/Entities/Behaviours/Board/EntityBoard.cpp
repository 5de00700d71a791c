#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/Payment.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr int mostPlaces = 9;

}  // namespace

void EntityBoard::Fields(FieldVisitor& fields) {
    EntityBase::Fields(fields);
    fields("RequiredLevel", RequiredLevel)("questRejectWait", questRejectWait)("station", station);
    fields("taskGenerator", taskGenerator)("DoPendRewards", DoPendRewards)("giverCount", giverCount);
}

// ---- Life ----

void EntityBoard::Init() {
    EntityBase::Init();
    ::Player::OnLevelUp.Add(this, &EntityBoard::OnLvlUP);
    map = GetData<ComponentMapObjectData>();
    if (!map) return;
    map->SetIsDraggable(false);
    map->OnSelectFirst.Add(this, &EntityBoard::Clicked);
}

void EntityBoard::Start() {
    EntityBase::Start();
    if (EntityRepairable* owner = Station()) {
        owner->OnFinalClick.Add(this, &EntityBoard::OwnerRepaired);
        if (owner->Map) owner->Map->OnSelectSecond.Add(this, &EntityBoard::OnClickOwner);
    }
    GenerateTasks(false);
}

void EntityBoard::OnViewEnable() {
    EntityBase::OnViewEnable();
    Vehicle = GetViewComponentInChildren<::Vehicle>();
    if (Vehicle) {
        Vehicle->onReturn.Add(this, &EntityBoard::CallAvailable);
        if (IsUnlocked()) Vehicle->Summon();
    }
    StartWaiter();
}

void EntityBoard::OnViewDisable() {
    EntityBase::OnViewDisable();
    if (Vehicle) Vehicle->onReturn.Remove(this, &EntityBoard::CallAvailable);
    Vehicle = nullptr;
    waiter.Stop();
}

void EntityBoard::ForceSummon() {
    if (!Vehicle) ViewObjectCreate();
    if (Vehicle) Vehicle->Summon();
}

SceneObject* EntityBoard::Carrier() const {
    return Vehicle ? Vehicle->GetObject() : nullptr;
}

void EntityBoard::OnLvlUP(::Player* player) {
    if (player != GetPlayer()) return;
    if (player->level() == RequiredLevel && IsUnlocked()) OnUnlocked();
    GenerateTasks(false);
}

// ---- The building that it belongs to ----

EntityRepairable* EntityBoard::Station() const {
    if (!_station && station > 0) {
        const ::EntityData* row = EntityDatabase::instance()->Item(station);
        _station = dynamic_cast<EntityRepairable*>(Controller->GetEntity(row).Get());
    }
    return _station;
}

bool EntityBoard::IsStationReady() const {
    EntityRepairable* owner = Station();
    return !owner || (owner->IsRepaired() && !owner->IsRepairing());
}

void EntityBoard::OwnerRepaired() {
    GenerateTasks(true);
    OnUnlocked();
    if (Vehicle) Vehicle->Summon();
}

void EntityBoard::OnClickOwner(bool) {
    if (map && IsStationReady()) map->OnObjectSelect();
}

// ---- Orders come ----

const TaskData* EntityBoard::TaskGenerator() const {
    return TaskDatabase::instance()->Item(taskGenerator);
}

bool EntityBoard::IsUnlocked() const {
    return GetPlayer()->level() >= RequiredLevel && IsStationReady();
}

bool EntityBoard::IsAvailable() const {
    return !Vehicle || Vehicle->available;
}

int EntityBoard::TaskCount() const {
    return std::min(mostPlaces, int(::Player::Current()->level() * 0.2 + 1));
}

void EntityBoard::GenerateTasks(bool overrideExisting) {
    if (!IsUnlocked()) return;
    Tasks.resize(std::size_t(TaskCount()));
    bool isChanged = false;
    for (std::size_t place = Tasks.size(); place-- > 0;) {
        if (Tasks[place] && !(overrideExisting && GetPlayer()->Tasks->QuestReject(Tasks[place]))) continue;
        Tasks[place] = nullptr;
        Tasks[place] = NewOrder();
        isChanged = isChanged || Tasks[place];
    }
    if (isChanged) Extensions::Tell(OnGenerateTasks, this);
}

SharedQuest EntityBoard::NewOrder() {
    SharedQuest order = GetPlayer()->Tasks->AddRequest(TaskGenerator());
    if (order) order->SetGiver(FreeGiver());
    return order;
}

// Each brings one order at a time; when all do, the next has no giver.
std::uint8_t EntityBoard::FreeGiver() const {
    std::vector<std::uint8_t> free;
    for (int giver = 1; giver <= giverCount; ++giver) {
        bool isBusy = std::ranges::any_of(
            Tasks, [giver](const SharedQuest& order) { return order && order->questGiver == giver; });
        if (!isBusy) free.push_back(std::uint8_t(giver));
    }
    return Extensions::GetRandom(free);
}

// ---- Orders end ----

bool EntityBoard::IsOpen(const SharedQuest& order) const {
    return order && order->time() <= 0 && Extensions::Contains(Tasks, order);
}

void EntityBoard::TryCompleteQuest(const SharedQuest& order) {
    if (!IsOpen(order)) return;
    Ref<EntityBoard> own = this;
    if (!DoPendRewards) {
        auto onSuccess = [own, order] {
            if (!own) return;
            Extensions::Tell(own->OnCollectReward, true);
            own->Complete(order);
        };
        _QuestHelper::TryExchangeItems(order, onSuccess, GetPlayer());
        return;
    }
    OnBeforeRemoveItems();
    Payment::PayFor(
        _QuestHelper::ToItems(order->tasks), StatisticTag::RECIPE,
        [own, order] {
            if (!own || !own->IsOpen(order)) return false;
            // Goods without a row wait there as if they had been saved.
            JsonArray pay = _ISerializeableHelpers::Serialize(_QuestHelper::ToItems(order->rewards));
            own->Rewards = PlayerItems::AddItemsToListWithoutDuplicates(own->Unknown.ReadItems("rew", pay),
                                                                        &own->Rewards);
            own->Complete(order);
            return true;
        },
        Carrier());
}

void EntityBoard::Complete(const SharedQuest& order) {
    Remove(order);
    GetPlayer()->Tasks->QuestComplete(order);
    // Who waits for the reward must see that the carrier is away.
    if (Vehicle) Vehicle->Send();
    Extensions::Tell(OnQuestComplete, this, order);
    GenerateTasks(false);
}

void EntityBoard::Remove(const SharedQuest& order) {
    std::ranges::replace(Tasks, order, SharedQuest());
}

bool EntityBoard::TakeRewards() {
    if (!GotRewards()) return false;
    // The carrier holds the display of the rewards back between the two.
    Extensions::Tell(OnBeforeCollectReward);
    PlayerItems& items = *GetPlayer()->Items;
    bool isCollected = items.CanAddItems(Rewards, ProcessMethod::Reject, true);
    if (isCollected) {
        // Before anything else can save.
        ItemList taken = std::exchange(Rewards, {});
        items.AddItems(taken, ViewGameObject(), StatisticTag::RECIPE, ProcessMethod::NoCheck,
                       DisplayType::Drop);
    }
    Extensions::Tell(OnCollectReward, isCollected);
    return isCollected;
}

int EntityBoard::RejectTime() const {
    return questRejectWait.EvaluateToInt({{"L", GetPlayer()->level()}});
}

bool EntityBoard::TryRejectQuest(const SharedQuest& order) {
    if (!IsOpen(order) || !GetPlayer()->Tasks->QuestReject(order)) return false;
    order->SetTime(Clocks::time + RejectTime());
    Extensions::Tell(OnQuestRejected, this, order);
    StartWaiter();
    return true;
}

void EntityBoard::SpeedUp(const SharedQuest& order) {
    if (!order || order->time() < Clocks::time) return;
    Payment::PayFor(
        {Item::Gems(GamePricing::SpeedUpPrice(order->time()))}, StatisticTag::RECIPE_SPEEDUP,
        [own = Ref(this), order] {
            if (!own || !Extensions::Contains(own->Tasks, order)) return false;
            own->Remove(order);
            own->GenerateTasks(false);
            return true;
        },
        Carrier());
}

void EntityBoard::StartWaiter() {
    waiter.Stop();
    if (ViewObject) waiter = StartRoutine(ViewObject, WaitForOrders());
}

Routine EntityBoard::WaitForOrders() {
    auto isWaiting = [](const SharedQuest& order) { return order && order->time() > 0; };
    co_await NextFrame();
    while (std::ranges::any_of(Tasks, isWaiting)) {
        if (RemoveOutdated()) GenerateTasks(false);
        co_await Seconds(1);
    }
}

// Those whose wait is over, and what a save brought that is no order.
bool EntityBoard::RemoveOutdated() {
    for (SharedQuest& order : Tasks) {
        if (!order) continue;
        if (std::int64_t end = Clocks::Limited(order->time(), RejectTime()); end < order->time())
            order->SetTime(end);
        bool isOver = order->time() > 0 ? order->time() <= Clocks::time : order->state != QuestState::Active;
        if (!isOver && !order->tasks.empty() && !order->rewards.empty()) continue;
        if (order->state == QuestState::Active) GetPlayer()->Tasks->QuestCancel(order);
        order->SetTime(-1);
        order = nullptr;
    }
    return Extensions::Contains(Tasks, nullptr);
}

// ---- Taps ----

bool EntityBoard::Clicked(bool) {
    if (GetPlayer()->level() < RequiredLevel) {
        SoaringText::SayLevel(RequiredLevel);
        return true;
    }
    if (!IsStationReady()) {
        // There is nothing to see yet but what the building wants.
        if (Station()->Map) Station()->Map->OnObjectSelect();
        return true;
    }
    return TakeRewards();
}

// ---- Saves ----

JsonObject EntityBoard::Serialize() {
    JsonObject record = EntityBase::Serialize();
    JsonArray orders;
    for (const SharedQuest& order : Tasks) orders.Add(order ? order->Serialize() : JsonObject());
    record.Set("t", orders);
    if (!Rewards.empty()) record.Set("rew", _ISerializeableHelpers::Serialize(Rewards));
    return record;
}

void EntityBoard::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    JsonArray orders = JSONHelper::Get<JsonArray>(record, "t");
    Tasks.assign(std::size_t(orders.Count()), nullptr);
    for (int i = orders.Count() - 1; i >= 0; --i) {
        JsonObject order = orders[i].AsObject();
        if (order.Count() > 0) Tasks[std::size_t(i)] = GetPlayer()->Tasks->AddQuest(order);
    }
    Rewards = Unknown.ReadItems("rew", JSONHelper::Get<JsonArray>(record, "rew"));
    // The station may not be read yet; then the places are filled at the start.
    if (RemoveOutdated()) GenerateTasks(false);
}
