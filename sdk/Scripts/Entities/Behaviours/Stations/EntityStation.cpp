#include "sdk/Scripts/Entities/Behaviours/Stations/EntityStation.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/Payment.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::uint8_t clickPriority = 5;

}  // namespace

void EntityStation::Fields(FieldVisitor& fields) {
    EntityRepairable::Fields(fields);
    fields("requestGenerator", requestGenerator)("cooldown", cooldown);
}

// It may stand in the water or on the beach, beside the grid through which buildings are touched.
SceneObject* EntityStation::ViewObjectInstantiate(const ::EntityData* row) {
    SceneObject* view = EntityRepairable::ViewObjectInstantiate(row);
    if (!view) return nullptr;
    auto* box = view->AddComponent<BoxCollider>();
    box->size = Map->MapSize();
    box->center = {0, box->size.y / 2, 0};
    return view;
}

void EntityStation::OnViewDisable() {
    StopWaiting();
    EntityRepairable::OnViewDisable();
}

const TaskData* EntityStation::RequestGenerator() const {
    return TaskDatabase::instance()->Item(requestGenerator);
}

std::int64_t EntityStation::SecondsTillArrival() const {
    return nextArriveTime <= 0 ? 0 : std::max<std::int64_t>(0, nextArriveTime - Clocks::time);
}

bool EntityStation::IsAllCompleted() const {
    return std::ranges::all_of(requests,
                               [](const SharedRequest& request) { return !request || request->IsComplete; });
}

bool EntityStation::HaveCompleteQuests() const {
    return std::ranges::any_of(requests,
                               [](const SharedRequest& request) { return request && request->IsComplete; });
}

std::vector<PushNotifications::Message> EntityStation::PushMessage() {
    if (SecondsTillArrival() == 0) return {};
    PushNotifications::Message reminder = Reminder();
    reminder.TimeLeft = SecondsTillArrival();
    return {reminder};
}

// ---- Batches ----

SharedRequest EntityStation::MakeRequest() {
    SharedQuest order = GetPlayer()->Tasks->AddRequest(RequestGenerator());
    return order ? std::make_shared<StationRequest>(order) : nullptr;
}

void EntityStation::MakeRequests(int count) {
    nextArriveTime = 0;
    requests.clear();
    while (count-- > 0) requests.push_back(MakeRequest());
    Extensions::Tell(OnGenerate);
}

void EntityStation::DeliverRequests() {
    for (const SharedRequest& request : Requests(requests)) {
        if (!request) continue;
        request->IsComplete = true;
        GetPlayer()->Tasks->QuestComplete(request->BaseQuest);
    }
}

void EntityStation::ReplaceUnfilled() {
    if (HaveCompleteQuests() && IsAllCompleted()) return;
    for (SharedRequest& request : requests) {
        if (request && (request->IsComplete || !request->IsUnfilled())) continue;
        if (request) GetPlayer()->Tasks->QuestCancel(request->BaseQuest);
        request = MakeRequest();
    }
}

ItemList EntityStation::Pay() const {
    ItemList all;
    for (const SharedRequest& request : requests) {
        if (!request) continue;
        ItemList pay = request->Pay();
        all.insert(all.end(), pay.begin(), pay.end());
    }
    return PlayerItems::SumUp(all);
}

bool EntityStation::HasRoomFor(const ItemList& rewards) {
    return GetPlayer()->Items->CanAddItems(rewards, ProcessMethod::Reject, true);
}

// ---- Voyages ----

bool EntityStation::BeginVoyage() {
    if (nextArriveTime > 0) return false;
    SetIsClickable(true);
    CountVoyage();
    nextArriveTime = Clocks::time + Cooldown();
    if (Vehicle* carrier = Carrier()) {
        carrier->ReturnTime = nextArriveTime;
        carrier->Send();
    }
    return true;
}

void EntityStation::SetIsClickable(bool value) {
    Map->IsClickableSet(this, value, clickPriority);
}

void EntityStation::WaitForArrival() {
    StopWaiting();
    if (ViewObject) waitRoutine = StartRoutine(ViewObject, RWaitForTime());
}

Routine EntityStation::RWaitForTime() {
    co_await NextFrame();
    while (Clocks::time < nextArriveTime) {
        co_await Seconds(1);
        nextArriveTime = Clocks::Limited(nextArriveTime, Cooldown());
    }
    waitRoutine = {};
    SummonCarrier();
}

void EntityStation::ShowVoyage() {
    ItemList rewards;
    for (const SharedRequest& request : requests) {
        auto isGoods = [](ItemCategory category) {
            return category != ItemCategory::None && category != ItemCategory::Currency;
        };
        SharedItem shown = request ? request->ShownReward(isGoods) : nullptr;
        if (shown) rewards.push_back(shown);
    }
    Ref<EntityStation> own = this;
    auto arrive = [own] {
        UIDialog::Close<UIDialog>();
        if (own) own->SpeedUp();
    };
    SharedItem price = Item::Gems(GamePricing::SpeedUpPrice(nextArriveTime));
    auto callBack = [own, price] {
        Payment::PayFor(
            {price}, StatisticTag::RECIPE_SPEEDUP,
            [own] { return own && own->SecondsTillArrival() > 0 && own->SpeedUp(); },
            own && own->Carrier() ? own->Carrier()->GetObject() : nullptr);
    };
    UIDialog::Show(Language::Get(GetTitleTag()),
                   {UIDialog::TimerProgressbar(nextArriveTime, Cooldown(), arrive, {}, GetArriveTag()),
                    UIDialog::ItemList(Language::Get("ship_rewards"), rewards),
                    UIDialog::ButtonDefault(Language::Get(GetButtonTag()), callBack, price)});
}

// ---- Saves ----

JsonArray EntityStation::SerializeRequests() const {
    JsonArray records;
    for (const SharedRequest& request : requests) {
        if (request) records.Add(request->Serialize());
    }
    return records;
}

void EntityStation::DeserializeRequests(const JsonArray& records) {
    requests.clear();
    for (const LooseValue& element : records) {
        JsonObject record = element.AsObject();
        requests.push_back(record ? std::make_shared<StationRequest>() : nullptr);
        if (!record) continue;
        StationRequest& request = *requests.back();
        request.Deserialize(record);
        if (request.IsComplete || !record.ContainsKey("q") || !GetPlayer()->IsCurrent()) continue;
        // The book must know which orders are under way, or it gives one that is premade to somebody else.
        SharedQuest order = GetPlayer()->Tasks->AddQuest(JSONHelper::Get<JsonObject>(record, "q"));
        if (!order) continue;
        order->type = request.BaseQuest->type;
        request.BaseQuest = order;
    }
}

void EntityStation::DeserializeArrival(const JsonObject& record) {
    nextArriveTime = Clocks::Limited(JSONHelper::Get<std::int64_t>(record, "a", 0), Cooldown());
}
