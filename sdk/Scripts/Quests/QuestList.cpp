#include "sdk/Scripts/Quests/QuestList.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/FlagGuard.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestList::Fields(FieldVisitor& fields) {
    fields("quests", quests)("UseQuestPending", UseQuestPending)("Timeout", Timeout)("MaxActive", MaxActive);
}

void QuestList::Shuffle() {
    customOrder = quests;
    Extensions::Shuffle(customOrder);
}

// ---- What is done, and what runs ----

bool QuestList::IsComplete(Quest quest) const {
    return Extensions::Contains(complete, quest);
}

void QuestList::ForceCompleteQuest(Quest quest) {
    if (quest) Extensions::AddOnce(complete, quest);
}

QuestActionsOrder* QuestList::GetActive(Quest quest) const {
    for (const Ref<QuestActionsOrder>& order : active) {
        if (quest && order->OwnerQuest == quest) return order;
    }
    return nullptr;
}

QuestActions* QuestList::GetCurrent() const {
    return active.empty() ? nullptr : active.front()->Active();
}

bool QuestList::IsQuestPending(Quest quest) const {
    return Extensions::Contains(Owner->QuestsQueued(), quest);
}

bool QuestList::GotSavegame(Quest quest) const {
    return quest && savegames.contains(quest->id);
}

// ---- Choosing quests ----

bool QuestList::CheckConditions(Quest quest) const {
    if (!quest || !quest->order || Owner->Player->level() < quest->Level) return false;
    return std::ranges::all_of(quest->RequiredQuests,
                               [this](Quest required) { return !required || Owner->IsComplete(required); });
}

QuestList::Quest QuestList::GetNext() const {
    auto isFree = [this](Quest quest) {
        // Also in other lists: it may have belonged to one of them when the town was saved.
        return CheckConditions(quest) && !Owner->IsPlayingOrComplete(quest) &&
               !Extensions::Contains(queued, quest) && !IsQuestPending(quest);
    };
    auto found = std::ranges::find_if(Quests(), isFree);
    return found == Quests().end() ? nullptr : *found;
}

QuestList::Quest QuestList::TakeQueued() {
    if (queued.empty()) return nullptr;
    Quest quest = queued.front();
    queued.erase(queued.begin());
    return quest;
}

bool QuestList::HasRunningRoom() const {
    return int(active.size()) < MaxActive && int(Owner->ActiveQuests().size()) < Owner->MaxQuestsActive;
}

bool QuestList::HasRoom() const {
    const std::vector<Quest>& offered = Owner->QuestsQueued();
    int own = int(std::ranges::count(offered, Category, &QuestData::Category));
    int all = int(offered.size() + Owner->ActiveQuests().size());
    return int(active.size()) + own < MaxActive && all < Owner->MaxQuestsActive;
}

bool QuestList::ShouldAbandon(Quest quest) {
    for (const Ref<QuestActions>& stage : quest->Stages()) {
        for (const Ref<QuestLogic>& step : stage->logic) {
            step->InitObjectives(true);
            if (step->HasObjective() && step->ShouldAbandon()) return true;
        }
    }
    return false;
}

void QuestList::Begin(bool ignoreTimeouts) {
    // As long as the town isn't all there, steps would take what they ask for to be missing.
    if (isBeginning || timer || !Owner || !Owner->IsAtHome() || EntitiesController::Loading()) return;
    FlagGuard beginning(isBeginning);
    bool isNewRound = false;
    Quest previous = nullptr;
    for (;;) {
        // What ran before comes before anything new.
        for (QuestList* list : Owner->AllQuests()) list->Resume();
        if (QuestActions::IsCutsceneActive() || !HasRoom()) return;
        Quest quest = TakeQueued();
        bool wasQueued = quest != nullptr;
        if (!quest) {
            if (active.empty() && complete.empty()) {
                // Quests that are over at once would go round for ever.
                if (std::exchange(isNewRound, true)) return;
                OnBegin();
            }
            quest = GetNext();
        }
        // One that comes again found no place.
        if (!quest || quest == previous) return;
        previous = quest;
        if (Owner->IsComplete(quest)) continue;
        bool isMissed = quest->LevelBinding && !wasQueued && quest->Level != Owner->Player->level();
        if (isMissed || ShouldAbandon(quest)) {
            complete.push_back(quest);
            if (active.empty() && queued.empty() && !GetNext()) return OnEnd();
        } else if (UseQuestPending || quest->UsePending) {
            if (!IsQuestPending(quest)) Owner->PendingEnqueue(quest);
            // One that waits for the player isn't over.
            isNewRound = false;
        } else {
            BeginQuest(quest, ignoreTimeouts);
            if (timer && !ignoreTimeouts) return;
        }
    }
}

bool QuestList::BeginPending(Quest quest) {
    if (!Extensions::Contains(Quests(), quest) || !HasRunningRoom()) return false;
    BeginQuest(quest, false);
    return true;
}

void QuestList::Resume() {
    while (HasRunningRoom() && !QuestActions::IsCutsceneActive()) {
        auto waiting = std::ranges::find_if(queued, [this](Quest quest) { return GotSavegame(quest); });
        if (waiting == queued.end()) return;
        Quest quest = *waiting;
        queued.erase(waiting);
        BeginQuest(quest, false);
    }
}

// ---- Playing ----

void QuestList::BeginQuest(Quest quest, bool ignoreTimeouts) {
    if (!quest->order || !Owner->IsAtHome()) return;
    SceneObject* copy = quest->order->GetObject()->Copy();
    copy->SetParent(Owner->GetObject(), Keep::Local);
    Ref<QuestActionsOrder> order = copy->GetComponent<QuestActionsOrder>();
    auto saved = savegames.extract(quest->id);
    order->Deserialize(saved ? saved.mapped() : JsonObject(nullptr));
    order->OnStartEvent.Add(Owner.Get(),
                            [order](QuestActions* stage) { ZQQuestManager::OnQuestStage(order, stage); });
    order->OnStopEvent.Add(Owner.Get(), [this, order] { Finish(order); });
    active.push_back(order);
    order->Begin();
    Extensions::Tell(ZQQuestManager::OnQuestBegin, order);
    if (ignoreTimeouts || saved || Timeout <= 0 || timer) return;
    auto goOn = [this] {
        timer = {};
        Begin(false);
    };
    timer = Extensions::CallTimeoutByClock(Owner, goOn, float(Timeout));
}

void QuestList::Finish(QuestActionsOrder* order) {
    if (!Extensions::Contains(active, Ref(order))) return;
    Quest quest = order->OwnerQuest;
    if (!std::exchange(order->IsComplete, true)) {
        Owner->Player->Items->AddItems(quest->GetReward(), nullptr, StatisticTag::QUEST,
                                       ProcessMethod::NoCheck);
    }
    Extensions::Tell(ZQQuestManager::OnQuestComplete, order);
    std::erase(active, order);
    Owner->DropReward(order);
    Destroy(order->GetObject());
    ForceCompleteQuest(quest);
    GoOn();
}

void QuestList::GoOn() {
    Quest next = GetNext();
    if (next) {
        queued.push_back(next);
    } else if (active.empty()) {
        OnEnd();
    }
    // The others may have waited for the quest, or for its room.
    for (QuestList* list : Owner->AllQuests()) {
        if (next || list != this) list->Begin(false);
    }
}

void QuestList::Stop() {
    for (std::size_t i = active.size(); i-- > 0;) active[i]->Destroy();
    active.clear();
    timer = {};
}

// ---- Saves ----

JsonObject QuestList::Serialize() {
    auto idsOf = [](const std::vector<Quest>& list) {
        JsonArray ids;
        for (Quest quest : list) {
            if (quest) {
                ids.Add(quest->id);
            } else {
                Log::Error("Null quests in custom quest order!");
            }
        }
        return ids;
    };
    JsonObject record{{"c", idsOf(complete)}};
    if (!customOrder.empty()) record.Set("o", idsOf(customOrder));
    JsonArray unfinished;
    for (const Ref<QuestActionsOrder>& order : active) {
        if (JsonObject running = SerializeOrder(order)) unfinished.Add(running);
    }
    for (Quest quest : queued) {
        auto saved = savegames.find(quest->id);
        unfinished.Add(saved == savegames.end() ? JsonObject{{"_i", quest->id}} : saved->second);
    }
    record.Set("s", unfinished);
    unknown.WriteTo(record);
    return record;
}

JsonObject QuestList::SerializeOrder(QuestActionsOrder* order) const {
    auto fail = [](const std::string& message) {
        Log::Error(message);
        return JsonObject(nullptr);
    };
    try {
        if (!order) return fail("Quest from active list is null. Saves may become currupt");
        JsonObject record = order->Serialize();
        if (!record) {
            return fail("Trying to serialize inactive quest! What is it doing in active quest's list?");
        }
        if (!order->OwnerQuest) return fail("Quest's OwnerQuest is not specified for some weird reason.");
        record.Set("_i", order->OwnerQuest->id);
        return record;
    } catch (...) {
        return fail("Unknown error! " + Extensions::DescribeFailure());
    }
}

void QuestList::Deserialize(const JsonObject& record) {
    Stop();
    Ref<QuestDatabase> table = QuestDatabase::instance();
    unknown.Clear();
    complete.clear();
    for (const LooseValue& value : JSONHelper::Get<JsonArray>(record, "c")) {
        int id = Extensions::Cast(value, -1);
        if (Quest quest = table->Item(id)) {
            complete.push_back(quest);
        } else if (id >= 0) {
            unknown.Keep("c", id);
        }
    }
    customOrder.clear();
    for (const LooseValue& value : JSONHelper::Get<JsonArray>(record, "o")) {
        int id = Extensions::Cast(value, 0);
        if (Quest quest = table->Item(id)) {
            customOrder.push_back(quest);
        } else {
            Log::Error("Failed to load custom quest order! Quest with id " + std::to_string(id) +
                       " not found!");
            unknown.Keep("o", id);
        }
    }
    queued.clear();
    savegames.clear();
    for (const LooseValue& value : JSONHelper::Get<JsonArray>(record, "s")) {
        JsonObject saved = value.AsObject();
        Quest quest = table->Item(JSONHelper::Get(saved, "_i", -1));
        if (!quest || !quest->order) {
            unknown.Keep("s", saved);
            continue;
        }
        // One that only waited for its turn has nothing to go on with. One that runs is still to be paid,
        // also when it counts as done already, as those of the port do once that is repaired.
        bool isRunning = saved.ContainsKey("s");
        if (Extensions::Contains(queued, quest)) continue;
        if (IsComplete(quest) && !isRunning) continue;
        queued.push_back(quest);
        if (isRunning) savegames.emplace(quest->id, saved);
    }
}
