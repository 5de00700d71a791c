#include "sdk/Scripts/Quests/TaskManagerBasic.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// How often a row may make an order that asks for nothing.
constexpr int attempts = 3;

}  // namespace

// Goods have been given for an order that is done: a listener that fails mustn't keep its reward back.
using Extensions::Tell;

void TaskManagerBasic::Fields(FieldVisitor& fields) {
    PlayerStoredOptional::Fields(fields);
    fields("AppearLevel", AppearLevel);
}

void TaskManagerBasic::OnWake() {
    OnQuestNew.Add(this, [this](SharedQuest order) {
        OnGlobalQuestNew(this, order);
        OnUpdate();
    });
    OnQuestComplete.Add(this, [this](SharedQuest order) {
        OnGlobalQuestComplete(this, order);
        OnUpdate();
    });
    OnQuestReject.Add(this, [this](SharedQuest order) {
        OnGlobalQuestReject(this, order);
        OnUpdate();
    });
    OnUpdate.Add(this, [this] { OnGlobalUpdate(this); });
}

bool TaskManagerBasic::IsAvailable() const {
    return Player->level() >= AppearLevel;
}

// ---- Orders come ----

SharedQuest TaskManagerBasic::MakeQuest(const TaskData* row) const {
    if (!row) {
        Log::Error("TaskData is null! Can't genereate a quest.");
        return nullptr;
    }
    SharedQuest order = OwnPremade(GetPremade(row));
    if (!order) order = row->Generate();
    if (order) order->type = row->Category();
    return order;
}

SharedQuest TaskManagerBasic::AddQuest(const TaskData* row) {
    SharedQuest order = MakeQuest(row);
    if (order) AddQuest(order);
    return order;
}

SharedQuest TaskManagerBasic::AddRequest(const TaskData* row) {
    for (int attempt = 0; attempt < attempts; ++attempt) {
        SharedQuest order = MakeQuest(row);
        if (!order) return nullptr;
        if (order->tasks.empty()) continue;
        AddQuest(order);
        return order;
    }
    return nullptr;
}

void TaskManagerBasic::AddQuest(const SharedQuest& order) {
    if (Extensions::Contains(ActiveQuests, order)) return;
    order->state = QuestState::Active;
    ActiveQuests.push_back(order);
    Tell(OnQuestNew, order);
}

SharedQuest TaskManagerBasic::AddQuest(const JsonObject& data) {
    SharedQuest order;
    int id = JSONHelper::Get(data, "id", -1);
    if (id < 0) {
        order = std::make_shared<QuestInfo>();
    } else {
        order = OwnPremade(GetPremadeById(QuestInfo::MakeComplexID(id, JSONHelper::Get(data, "ow", -1))));
        if (!order) {
            Log::Error("Premade quest not found");
            return nullptr;
        }
    }
    order->Deserialize(data);
    if (QuestIsComplete(order)) {
        order->state = QuestState::Complete;
    } else {
        AddQuest(order);
    }
    return order;
}

// ---- Orders written by hand ----

SharedPremade TaskManagerBasic::GetPremade(const std::vector<SharedPremade>& list) const {
    auto found = std::ranges::find_if(
        list, [this](const SharedPremade& premade) { return QuestIsAvaliable(premade); });
    return found == list.end() ? nullptr : *found;
}

// The player's own progress is counted on the authored order. A friend's town gets one of its own.
SharedPremade TaskManagerBasic::OwnPremade(const SharedPremade& authored) const {
    return !authored || Player->IsCurrent() ? authored : authored->Copy();
}

SharedPremade TaskManagerBasic::GetPremade(const TaskData* row) const {
    return row ? GetPremade(row->PremadeQuests) : nullptr;
}

int TaskManagerBasic::GetAvailiblePremadeCount(const TaskData* row) const {
    return int(std::ranges::count_if(
        row->PremadeQuests, [this](const SharedPremade& premade) { return QuestIsAvaliable(premade); }));
}

bool TaskManagerBasic::IsPremadeDone(int complexId) const {
    return Extensions::Contains(CompletePremades, complexId);
}

bool TaskManagerBasic::QuestIsAvaliable(const SharedPremade& premade) const {
    if (::Player::Current()->level() < premade->levelNeeded) return false;
    if (IsPremadeDone(premade->ComplexID()) ||
        Extensions::Contains(ActiveQuests, [&](const SharedQuest& order) {
            return order->ComplexID() == premade->ComplexID();
        }))
        return false;
    return std::ranges::all_of(
               premade->previousQuests,
               [&](int id) { return IsPremadeDone(QuestInfo::MakeComplexID(id, premade->OwnerID)); }) &&
           std::ranges::all_of(premade->RequiredQuests, [&](const QuestData* quest) {
               return Player->Quests->IsPlayingOrComplete(quest);
           });
}

SharedPremade TaskManagerBasic::GetPremadeById(int complexId) {
    if (complexId <= 0xFFFF) return nullptr;
    const TaskData* row = QuestInfo::GetOwner<TaskData>(TaskDatabase::instance(), complexId);
    if (!row) return nullptr;
    for (const SharedPremade& premade : row->PremadeQuests) {
        if (premade->ID == QuestInfo::GetQuestID(complexId)) return premade;
    }
    return nullptr;
}

void TaskManagerBasic::ResetCompletionFlag(int complexId) {
    auto found = std::ranges::find(CompletePremades, complexId);
    if (found != CompletePremades.end()) CompletePremades.erase(found);
    changed = true;
}

// ---- Orders end ----

void TaskManagerBasic::Settle(const SharedQuest& order) {
    if (dynamic_cast<PremadeQuest*>(order.get())) CompletePremades.push_back(order->ComplexID());
    order->SetComplete();
    std::erase(ActiveQuests, order);
    changed = true;
}

bool TaskManagerBasic::QuestComplete(const SharedQuest& order) {
    if (!order) return false;
    Settle(order);
    Tell(OnQuestComplete, order);
    return true;
}

bool TaskManagerBasic::QuestReject(const SharedQuest& order) {
    if (!order || !order->IsSkipable) return false;
    Settle(order);
    Tell(OnQuestReject, order);
    return true;
}

bool TaskManagerBasic::QuestCancel(const SharedQuest& order) {
    if (!order) return false;
    order->state = QuestState::None;
    std::erase(ActiveQuests, order);
    Tell(OnQuestReject, order);
    return true;
}

bool TaskManagerBasic::QuestIsComplete(const SharedQuest& order) const {
    if (!order) return false;
    bool isPremade = dynamic_cast<PremadeQuest*>(order.get()) != nullptr;
    return isPremade ? IsPremadeDone(order->ComplexID()) : order->state == QuestState::Complete;
}

SharedQuest TaskManagerBasic::FindQuest(int id) const {
    auto found = std::ranges::find(ActiveQuests, id, [](const SharedQuest& order) { return int(order->ID); });
    return found == ActiveQuests.end() ? nullptr : *found;
}

SharedQuest TaskManagerBasic::FindQuest(const ItemData* item) const {
    for (const SharedQuest& order : ActiveQuests) {
        if (std::ranges::any_of(order->tasks,
                                [&](const SharedTask& task) { return task->itemID == item->id; }))
            return order;
    }
    return nullptr;
}

// ---- Saves ----

JsonObject TaskManagerBasic::Serialize() {
    if (serialized && !changed) return serialized;
    changed = false;
    serialized = {{"cmp", _ISerializeableHelpers::ToJsonArray(CompletePremades)}};
    return serialized;
}

void TaskManagerBasic::BeforeDeserialize() {
    ActiveQuests.clear();
    CompletePremades.clear();
}

void TaskManagerBasic::Deserialize(const JsonObject& section) {
    changed = false;
    serialized = section;
    CompletePremades = _ISerializeableHelpers::FromJsonArray<int>(JSONHelper::Get<JsonArray>(section, "cmp"));
}
