#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"

#include <algorithm>

#include "game/Models/Caravan/Camelcade.h"
#include "game/Models/Caravan/Carriage.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr int batchSize = 3;

}  // namespace

void EntityCamelcadeStation::Start() {
    EntityStation::Start();
    OnFinalClick.Add(this, &EntityCamelcadeStation::EntityRepaired_OnFinalClick);
    Map->OnSelectFirst.Add(this, &EntityCamelcadeStation::OnSelect);
}

void EntityCamelcadeStation::OnViewEnable() {
    EntityStation::OnViewEnable();
    Camelcade = GetViewComponentInChildren<::Camelcade>();
    if (Camelcade) InitCamelcade();
}

void EntityCamelcadeStation::OnViewDisable() {
    Camelcade = nullptr;
    EntityStation::OnViewDisable();
}

bool EntityCamelcadeStation::IsAvailable() const {
    return Camelcade && Camelcade->available;
}

int EntityCamelcadeStation::Cooldown() const {
    return cooldown.EvaluateToInt({{"C", sendCount}, {"L", GetPlayer()->level()}});
}

// ---- Saves ----

JsonObject EntityCamelcadeStation::Serialize() {
    JsonObject record = EntityStation::Serialize();
    record.Set("a", nextArriveTime);
    record.Set("s", sendCount);
    record.Set("tr", SerializeRequests());
    return record;
}

void EntityCamelcadeStation::Deserialize(const JsonObject& record) {
    EntityStation::Deserialize(record);
    sendCount = JSONHelper::Get(record, "s", 0);
    DeserializeArrival(record);
    DeserializeRequests(JSONHelper::Get<JsonArray>(record, "tr"));
    Extensions::Tell(OnGenerate);
}

// ---- Batches ----

void EntityCamelcadeStation::Generate(bool forced) {
    if (forced || IsRepaired()) MakeRequests(batchSize);
}

void EntityCamelcadeStation::EntityRepaired_OnFinalClick() {
    if (!IsRepaired() || IsRepairing()) return;
    Generate(true);
    DeliverRequests();
    isFirst = true;
    ShowState(true);
    SpeedUp();
}

void EntityCamelcadeStation::OnComplete(const SharedRequest& request) {
    Player::Current()->Tasks->QuestComplete(request->BaseQuest);
    TrySend();
}

bool EntityCamelcadeStation::TakeRewards() {
    if (!IsAllCompleted()) return false;
    ItemList goods = Pay();
    if (!HasRoomFor(goods)) return false;
    SetIsClickable(false);
    SharedItem points = Item::Make(ItemDatabase::instance()->expId(), 0);
    for (const SharedRequest& request : requests) {
        if (request) points->Count += request->ExpReward;
    }
    isFirst = false;
    // They can't be paid again, whatever follows from the pay.
    requests.clear();

    PlayerItems& items = *GetPlayer()->Items;
    std::vector<Ref<SceneObject>> sources;
    if (Camelcade) {
        for (const Ref<Carriage>& carriage : Camelcade->Carriages) {
            carriage->PlayCollect();
            sources.emplace_back(carriage->GetObject());
        }
    }
    for (std::size_t i = 0; i < goods.size(); ++i) {
        SceneObject* source = sources.empty() ? nullptr : sources[std::min(i, sources.size() - 1)].Get();
        items.AddItem(goods[i], source, StatisticTag::RECIPE, ProcessMethod::NoCheck, DisplayType::Drop);
    }
    if (points->Count > 0)
        items.AddItem(points, Camelcade ? Camelcade->GetObject() : ViewGameObject().Get(),
                      StatisticTag::RECIPE);
    Extensions::Tell(OnRewardsTaken);
    Generate(false);
    return true;
}

// ---- The caravan ----

Vehicle* EntityCamelcadeStation::Carrier() const {
    return Camelcade;
}

void EntityCamelcadeStation::SummonCarrier() {
    if (Camelcade) Camelcade->Summon([this] { CamelcadeReturn(); }, true);
}

bool EntityCamelcadeStation::TrySend() {
    if (!IsAllCompleted()) return false;
    if (auto camera = GameCamera::instance()) camera->ClearTarget();
    return SendTrain();
}

bool EntityCamelcadeStation::SendTrain() {
    if (!BeginVoyage()) return false;
    Extensions::Tell(OnSend);
    ShowState(true);
    WaitForArrival();
    return true;
}

bool EntityCamelcadeStation::SpeedUp() {
    nextArriveTime = -1;
    SummonCarrier();
    StopWaiting();
    return true;
}

void EntityCamelcadeStation::ForceSummon() {
    if (!IsAllCompleted()) {
        Generate(false);
    } else if (!TakeRewards()) {
        return;
    }
    if (!IsAvailable()) SpeedUp();
}

void EntityCamelcadeStation::InitCamelcade() {
    Camelcade->onReturn.Add(this, &EntityCamelcadeStation::OnCamelcadeReturn);
    ShowState(IsRepaired());
    if (!IsRepaired()) return;
    if (nextArriveTime >= Clocks::time) return WaitForArrival();
    if (GetPlayer()->IsCurrent()) {
        bool isEmpty = std::ranges::none_of(
            requests, [](const SharedRequest& request) { return request && !request->IsUnfilled(); });
        isEmpty ? Generate(false) : ReplaceUnfilled();
    }
    SummonCarrier();
}

void EntityCamelcadeStation::OnCamelcadeReturn() {
    if (!IsAvailable()) return;
    Camelcade->InitCarriages();
    if (IsRepaired()) {
        loadBCamelsRoutine.Stop();
        loadBCamelsRoutine = StartRoutine(ViewObject, LoadCarriages());
    }
    Extensions::Tell(OnAvailable);
}

Routine EntityCamelcadeStation::LoadCarriages() {
    for (std::size_t i = 0; Camelcade && i < std::min(requests.size(), Camelcade->Carriages.size()); ++i) {
        Camelcade->Carriages[i]->Load();
        co_await Seconds(0.5);
    }
}

void EntityCamelcadeStation::CamelcadeReturn() {
    if (sendCount <= 0 && isFirst && IsAllCompleted()) {
        GameCamera::instance()->ClearTarget();
        GUIManager::CallInQueue([caravan = Camelcade] {
            if (caravan) GameCamera::instance()->ShowObject(caravan->GetObject());
        });
    }
    SetIsClickable(IsAllCompleted());
    ShowState(false);
}

void EntityCamelcadeStation::ShowState(bool isAway) {
    if (Anim) Anim->SwitchToState(isAway ? "on" : "off");
}

bool EntityCamelcadeStation::OnSelect(bool isOwnTown) {
    if (!isOwnTown || !IsRepaired() || !Camelcade) return false;
    if (IsAvailable()) {
        TakeRewards();
        return false;
    }
    SoaringText::Say(Language::Get("TrainComes"));
    if (SecondsTillArrival() == 0) return false;
    ShowVoyage();
    return true;
}
