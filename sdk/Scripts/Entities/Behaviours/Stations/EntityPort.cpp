#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "game/Models/Port/BoatBoxes.h"
#include "game/Models/Port/DeskShipController.h"
#include "game/Models/Port/FlyingShip.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirateZone.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void EntityPort::Fields(FieldVisitor& fields) {
    EntityStation::Fields(fields);
    fields("BoxCount", BoxCount)("quests", quests);
}

void EntityPort::Start() {
    EntityStation::Start();
    Map->OnSelectFirst.Add(this, &EntityPort::OnSelect);
    OnEntityCreate.Add(this, &EntityPort::SaveMob);
    MakeOwedBatch();
    // Older versions forgot the first batch when the repair ended while the town was closed.
    if (requests.empty()) BringDeliveredBatch();
    if (!IsRepaired() && mobData()) {
        if (Ref<EntityBase> present = Controller->GetEntity(mobData())) {
            SaveMob(present);
        } else {
            EntityBase::Create(mobData(), {}, 0, Controller);
        }
    }
    RefreshQuests();
}

void EntityPort::OnViewEnable() {
    EntityStation::OnViewEnable();
    shipController = GetViewComponentInChildren<DeskShipController>();
    Ship = GetViewComponentInChildren<FlyingShip>();
    MakeOwedBatch();
    if (!IsAvailible()) return;
    if (GetPlayer()->IsCurrent()) ReplaceUnfilled();
    nextArriveTime >= Clocks::time ? WaitForArrival() : HurryShip();
}

void EntityPort::OnViewDisable() {
    shipController = nullptr;
    Ship = nullptr;
    EntityStation::OnViewDisable();
}

int EntityPort::Level() const {
    return RepairInfo ? RepairInfo->Level : 1;
}

bool EntityPort::IsAvailible() const {
    return GetPlayer()->level() >= Level() && IsRepaired();
}

int EntityPort::Cooldown() const {
    return cooldown.EvaluateToInt({{"C", SendCount}, {"c", SendCountToday}});
}

// ---- Saves: other entities keep their state under the name of the day's voyages ----

JsonObject EntityPort::Serialize() {
    JsonObject record = EntityStation::Serialize();
    record.Remove("st");
    if (!isBatchOwed) record.Set("rew", SerializeRequests());
    record.Set("s", SendCount);
    if (!GetPlayer()->IsDateChangedNow()) record.Set("st", SendCountToday);
    if (nextArriveTime > 0) record.Set("a", nextArriveTime);
    return record;
}

void EntityPort::Deserialize(const JsonObject& record) {
    JsonObject common;
    for (auto [key, value] : record) {
        if (key != "st") common.Set(key, value);
    }
    EntityStation::Deserialize(common);
    SendCount = JSONHelper::Get(record, "s", 0);
    SendCountToday = JSONHelper::Get(record, "st", 0);
    DeserializeArrival(record);
    if (GetPlayer()->IsDateChanged) SendCountToday = 0;
    isBatchOwed = !record.ContainsKey("rew");
    DeserializeRequests(JSONHelper::Get<JsonArray>(record, "rew"));
}

// ---- Batches ----

void EntityPort::Generate(bool forced) {
    if (!forced && !IsAvailible()) return;
    isBatchOwed = false;
    for (const SharedRequest& request : Requests(requests)) {
        if (request && !request->IsComplete) GetPlayer()->Tasks->QuestCancel(request->BaseQuest);
    }
    MakeRequests(BoxCount);
}

bool EntityPort::TakeRewards() {
    if (IsCollected || isBatchOwed || !IsAllCompleted()) return false;
    if (!HasRoomFor(Pay())) return false;
    IsCollected = isBatchOwed = true;
    SetIsClickable(false);
    for (const SharedRequest& request : Requests(requests)) {
        if (!request) continue;
        ItemList pay = request->Pay();
        if (request->ExpReward > 0)
            pay.push_back(Item::Make(ItemDatabase::instance()->expId(), request->ExpReward));
        BoatBoxes* crate = shipController ? shipController->GetBox(request) : nullptr;
        SceneObject* source = crate ? crate->GetObject() : Ship ? Ship->GetObject() : nullptr;
        GetPlayer()->Items->AddItems(pay, source, StatisticTag::RECIPE, ProcessMethod::NoCheck,
                                     DisplayType::Drop);
    }
    Extensions::Tell(OnRewardTaken);
    StartRoutine(shipController, FollowWithNextBatch());
    return true;
}

Routine EntityPort::FollowWithNextBatch() {
    co_await Seconds(2);
    MakeOwedBatch();
}

void EntityPort::MakeOwedBatch() {
    if (!isBatchOwed || !GetPlayer()->IsCurrent()) return;
    requests.clear();
    Generate(true);
    Extensions::Tell(OnGotReward);
}

void EntityPort::BringDeliveredBatch() {
    if (!IsRepaired() || IsRepairing()) return;
    // First, so that the crates are gone before the new batch is.
    HurryShip();
    // In a friend's town its orders would count for the visitor.
    if (!GetPlayer()->IsCurrent()) return;
    Generate(true);
    DeliverRequests();
}

// ---- The ship ----

Vehicle* EntityPort::Carrier() const {
    return Ship;
}

void EntityPort::CountVoyage() {
    ++SendCountToday;
    ++SendCount;
}

bool EntityPort::SendShip() {
    if (!BeginVoyage()) return false;
    Extensions::Tell(OnShipSend);
    WaitForArrival();
    if (Mob && Mob->ViewObject) {
        ClickerObjectBase::PlayPuff(Mob->ViewObjectWorldPosition(), "Puff");
        Mob->ViewObjectDestroy();
    }
    return true;
}

void EntityPort::SummonCarrier() {
    if (Ship) Ship->Summon([this] { ShipReturn(); });
}

void EntityPort::HurryShip() {
    if (Ship) Ship->SpeedUp([this] { ShipReturn(); });
}

bool EntityPort::SpeedUp() {
    if (SecondsTillArrival() == 0) return false;
    nextArriveTime = Clocks::time;
    HurryShip();
    StopWaiting();
    return true;
}

void EntityPort::ShipReturn() {
    IsCollected = false;
    Extensions::Tell(OnShipReturn);
    Audio::Play("ship");
    SetIsClickable(IsAllCompleted());
    PlaceMob();
}

bool EntityPort::OnSelect(bool isOwnTown) {
    if (!isOwnTown) return false;
    if (GetPlayer()->level() < Level()) {
        SoaringText::SayLevel(Level());
        return false;
    }
    if (!IsRepaired()) return false;
    if (Ship && Ship->available) {
        if (!IsAllCompleted()) return false;
        TakeRewards();
        return true;
    }
    if (SecondsTillArrival() == 0) {
        SoaringText::Say(Language::Get("ship_back"));
    } else {
        ShowVoyage();
    }
    return true;
}

// ---- Quests and lessons ----

bool EntityPort::ForceStart() {
    if (!IsAllCompleted()) BringDeliveredBatch();
    RefreshQuests();
    return IsAvailible() && Ship && !Ship->available;
}

bool EntityPort::CheckQuests() {
    if (quests.size() < 3 || GetPlayer()->Quests->IsPlayingOrComplete(quests[2])) return true;
    SoaringText::Say(Language::Get("wait_button"));
    return false;
}

void EntityPort::RefreshQuests() {
    if (quests.size() < 3) return;
    ZQQuestManager& book = *GetPlayer()->Quests;
    auto quest = [this](std::size_t index) { return QuestDatabase::instance()->Item(quests[index]); };
    std::size_t done = 0;
    if (IsRepaired() && book.IsComplete(quest(2))) {
        done = quests.size();
    } else if (IsRepaired() && !book.IsComplete(quest(1))) {
        done = 3;
    } else if (book.IsPlayingOrComplete(quest(2))) {
        done = 2;
    }
    for (std::size_t i = 0; i < done; ++i) book.QuestsStory.ForceCompleteQuest(quest(i));
}

// ---- Who stands there ----

const ::EntityData* EntityPort::mobData() const {
    return FilterValues::GetValue<const ::EntityData*>(EntityData(), IsRepaired() ? "happyMob" : "sadMob",
                                                       nullptr);
}

void EntityPort::SaveMob(EntityBase* entity) {
    if (Mob || entity->EntityData() != mobData() || entity->Controller != Controller) return;
    Mob = entity;
    Mob->OnThisVisibilityConfirm.Add(this, [this](EntityBase*) { return DisableMob(); });
}

// A repaired port has company only while its ship is home.
bool EntityPort::DisableMob() const {
    return !IsRepaired() || (IsAvailible() && (!Ship || Ship->available));
}

void EntityPort::PlaceMob() {
    if (!mobData()) return;
    if (Mob) Mob->Destroy(false, true);
    EntityBase::Create(mobData(), {}, 0, Controller);
    if (!Mob) return;
    EntityBase* zone = Extensions::GetRandom(Controller->GetEntities<EntityPirateZone>());
    if (!zone) return;
    Mob->ViewObjectCreate(zone->ViewObjectPosition());
    if (auto* citizen = dynamic_cast<EntityCitizen*>(Mob.Get())) citizen->PlayHello("Hello");
    ClickerObjectBase::PlayPuff(Mob->ViewObjectWorldPosition(), "Puff");
}
