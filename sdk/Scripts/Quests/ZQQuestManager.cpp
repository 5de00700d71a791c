#include "sdk/Scripts/Quests/ZQQuestManager.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// Until the generic quests begin again when nothing else makes them.
constexpr float genericPause = 3600;

// Which offers come first, by category.
constexpr int categoryPriorities[] = {0, 3, 2, 1};

int PriorityOf(const QuestData* quest) {
    return categoryPriorities[std::size_t(quest->Category)];
}

void ReportUnlisted(const ZQQuestManager& manager) {
    for (const DatabaseEntry* quest : QuestDatabase::instance()->Entries()) {
        auto has = [quest](const QuestList* list) {
            return Extensions::Contains(list->AuthoredQuests(), quest);
        };
        if (std::ranges::any_of(manager.AllQuests(), has)) continue;
        Log::Error("Nobody gives the quest " + quest->name + ": it is in no list of ZQQuestManager");
    }
}

}  // namespace

void ZQQuestManager::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("isEnabled", isEnabled)("MaxQuestsActive", MaxQuestsActive)("QuestsGeneric", QuestsGeneric);
    fields("QuestsStory", QuestsStory)("QuestsCharacter", QuestsCharacter)("QuestsSpecial", QuestsSpecial);
}

void ZQQuestManager::InitStatics() {
    QuestLogic::OnGlobalProgressUpdate.Add(
        +[](QuestLogic* step) { OnQuestUpdateProgress(step->OwnerActions(), step); });
}

void ZQQuestManager::OnWake() {
    QuestsGeneric.OnBegin.Add(this, [this] { QuestsGeneric.Shuffle(); });
    QuestsGeneric.OnEnd.Add(this, &ZQQuestManager::RestartGeneric);
    ::Player::OnLoaded.Add(this, &ZQQuestManager::OnLoaded);
    EntitiesController::OnLoaded.Add(this, &ZQQuestManager::OnTownBuilt);
    ::Player::OnLevelUpAnimation.Add(this, &ZQQuestManager::OnLevelUpAnimation);
}

void ZQQuestManager::OnEnabled() {
    TutorialBase::OnGlobalStopEvent.Add(this, &ZQQuestManager::OnStageStopped);
}

void ZQQuestManager::OnDisabled() {
    TutorialBase::OnGlobalStopEvent.Remove(this, &ZQQuestManager::OnStageStopped);
}

void ZQQuestManager::OnLoaded(::Player* player, bool isFirst) {
    if (player != Player) return;
    if (isEnabled && isFirst) ReportUnlisted(*this);
    SetQuestsEnabled(isEnabled);
}

void ZQQuestManager::OnTownBuilt(EntitiesController* town) {
    if (isEnabled && town == Player->Entities) Begin(false);
}

void ZQQuestManager::OnLevelUpAnimation(::Player*) {
    if (isEnabled) Begin(true);
}

void ZQQuestManager::RestartGeneric() {
    QuestsGeneric.EraseProgress();
    Extensions::CallTimeoutByClock(
        this, [this] { QuestsGeneric.Begin(false); }, genericPause);
}

// ---- All lists ----

std::array<QuestList*, 4> ZQQuestManager::AllQuests() {
    return {&QuestsCharacter, &QuestsStory, &QuestsSpecial, &QuestsGeneric};
}

std::array<const QuestList*, 4> ZQQuestManager::AllQuests() const {
    return {&QuestsCharacter, &QuestsStory, &QuestsSpecial, &QuestsGeneric};
}

std::vector<QuestActionsOrder*> ZQQuestManager::ActiveQuests() const {
    std::vector<QuestActionsOrder*> running;
    for (const QuestList* list : AllQuests()) {
        running.insert(running.end(), list->GetCurrents().begin(), list->GetCurrents().end());
    }
    return running;
}

bool ZQQuestManager::IsAtHome() const {
    return Player->IsCurrent() && Player == ::Player::Active();
}

void ZQQuestManager::Begin(bool ignoreTimeouts) {
    for (QuestList* list : AllQuests()) list->Begin(ignoreTimeouts);
}

void ZQQuestManager::SetQuestsEnabled(bool value) {
    isEnabled = value;
    if (value) {
        Begin(false);
    } else {
        BreakOff();
    }
}

void ZQQuestManager::BreakOff() {
    // The stages that stop now make room for nobody.
    TutorialBase::OnGlobalStopEvent.Remove(this, &ZQQuestManager::OnStageStopped);
    for (QuestList* list : AllQuests()) list->Stop();
    pendingReward.clear();
    questsQueued.clear();
    StopRoutines(this);
    if (IsRunning()) TutorialBase::OnGlobalStopEvent.Add(this, &ZQQuestManager::OnStageStopped);
}

bool ZQQuestManager::IsComplete(const QuestData* quest) const {
    return std::ranges::any_of(AllQuests(), [&](const QuestList* list) { return list->IsComplete(quest); });
}

bool ZQQuestManager::IsPlayingOrComplete(int id) const {
    return IsPlayingOrComplete(QuestDatabase::instance()->Item(id));
}

QuestActionsOrder* ZQQuestManager::GetActive(const QuestData* quest) const {
    for (const QuestList* list : AllQuests()) {
        if (QuestActionsOrder* order = list->GetActive(quest)) return order;
    }
    return nullptr;
}

// ---- Offers ----

void ZQQuestManager::PendingEnqueue(const QuestData* quest) {
    const QuestData* head = QuestPending();
    // Among equals the newest comes first.
    auto place = std::ranges::find_if(questsQueued, [priority = PriorityOf(quest)](const QuestData* offered) {
        return PriorityOf(offered) <= priority;
    });
    questsQueued.insert(place, quest);
    if (QuestPending() != head) OnQuestPending(quest);
}

bool ZQQuestManager::QuestPendingBegin(const QuestData* shown) {
    if (questsQueued.empty()) {
        Log::Error("Trying to begin NULL quest!");
        return false;
    }
    const QuestData* quest = Extensions::Contains(questsQueued, shown) ? shown : QuestPending();
    std::erase(questsQueued, quest);
    for (QuestList* list : AllQuests()) {
        if (!list->BeginPending(quest)) continue;
        if (QuestPending()) OnQuestPending(QuestPending());
        Begin(false);
        return true;
    }
    return false;
}

// ---- Rewards ----

void ZQQuestManager::PutReward(QuestActionsOrder* order) {
    if (!order) return;
    Extensions::AddOnce(pendingReward, Ref(order));
    OnQuestWaitForClaim(order->OwnerQuest);
}

bool ZQQuestManager::IsClaimable(const QuestActionsOrder* order) const {
    return order && order->Active() && order->Active()->IsComplete() &&
           Extensions::Contains(pendingReward, order);
}

bool ZQQuestManager::GetReward(QuestActionsOrder* order, ItemList* rewards) {
    if (!order) return false;
    QuestActions* stage = order->Active();
    if (!stage) {
        Log::Error("Trying to get reward for quest " + order->GetObject()->name + ", but it's inacive!");
        return false;
    }
    if (rewards) rewards->clear();
    if (!IsClaimable(order)) return false;
    ItemList items = stage->GetReward();
    // What is paid may be what a step counts, and then the reward would be claimed again.
    DropReward(order);
    order->IsComplete = true;
    if (!Player->Items->AddItems(items, nullptr, StatisticTag::QUEST)) {
        order->IsComplete = false;
        pendingReward.emplace_back(order);
        return false;
    }
    if (rewards) *rewards = items;
    Extensions::Tell(OnQuestClaimed, order->OwnerQuest, items);
    return true;
}

// ---- Saves ----

JsonObject ZQQuestManager::Serialize() {
    return {{"gen", QuestsGeneric.Serialize()},
            {"str", QuestsStory.Serialize()},
            {"chr", QuestsCharacter.Serialize()},
            {"spc", QuestsSpecial.Serialize()}};
}

void ZQQuestManager::Deserialize(const JsonObject& section) {
    auto read = [&](QuestList& list, std::string_view key) {
        list.Owner = this;
        list.Deserialize(JSONHelper::Get<JsonObject>(section, key));
    };
    read(QuestsGeneric, "gen");
    read(QuestsStory, "str");
    read(QuestsCharacter, "chr");
    read(QuestsSpecial, "spc");
}
