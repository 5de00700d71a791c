#include "sdk/Examples/Database/Quests/QuestActions.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Actions/QuestActionPutReward.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/Player.h"

namespace {

void CollectSteps(const ITutorialStageController& controller, std::vector<Ref<QuestLogic>>& steps) {
    for (ITutorialStage* stage : controller.GetStages()) {
        if (auto* step = dynamic_cast<QuestLogic*>(stage)) {
            steps.emplace_back(step);
        } else if (auto* group = dynamic_cast<ITutorialStageController*>(stage)) {
            CollectSteps(*group, steps);
        }
    }
}

}  // namespace

void QuestActions::Fields(FieldVisitor& fields) {
    TutorialBase::Fields(fields);
    fields("OwnerQuest", OwnerQuest)("logic", logic)("WindowStatus", WindowStatus);
    fields("easyModeAllowed", easyModeAllowed)("easyMode", easyMode)("autoCollect", autoCollect);
}

void QuestActions::Adopt(const QuestData* quest) {
    OwnerQuest = quest;
    if (logic.empty()) CollectSteps(*this, logic);
    AutoCollectRefresh();
}

int QuestActions::StageIndex() const {
    if (!Orders) return -1;
    return Extensions::IndexOf(Orders->Acts, [this](const Ref<QuestActions>& act) { return act == this; });
}

std::string QuestActions::InstancePrefix() const {
    return std::to_string(OwnerQuest->id) + "_" + std::to_string(StageIndex());
}

std::string QuestActions::ToString() const {
    return OwnerQuest->name + " STG[" + (Orders ? std::to_string(StageIndex()) : "?") + "]";
}

// ---- Easy mode ----

void QuestActions::SetEasyModeAllowed(bool value) {
    easyModeAllowed = value;
    if (!value) easyMode = false;
}

void QuestActions::SetAutoCollect(AutoCollectMode value) {
    if (std::exchange(autoCollect, value) != value) AutoCollectRefresh();
}

void QuestActions::AutoCollectRefresh() {
    QuestActionPutReward* reward = easyMode ? RewardAction() : nullptr;
    if (!reward) return;
    std::erase(Stages, reward);
    if (!IsConditionalStage()) return DestroyNow(reward);
    Stages.emplace_back(reward);
    reward->CollectMode = autoCollect;
}

QuestActionPutReward* QuestActions::RewardAction() const {
    for (const Ref<TutorialStage>& stage : Stages) {
        if (auto* reward = dynamic_cast<QuestActionPutReward*>(stage.Get())) return reward;
    }
    return nullptr;
}

// ---- What is shown of it ----

std::vector<QuestActions::Objective> QuestActions::GetObjectives() const {
    std::vector<Objective> objectives;
    for (const Ref<QuestLogic>& step : logic) {
        if (auto objective = step->GetObjectivesInfo()) objectives.push_back(std::move(*objective));
    }
    return objectives;
}

bool QuestActions::IsComplete() const {
    return std::ranges::all_of(GetObjectives(), &Objective::IsComplete);
}

ItemList QuestActions::GetReward() const {
    ItemList items = OwnerQuest->GetReward();
    for (const Ref<QuestLogic>& step : logic) {
        items = PlayerItems::AddItemsToListWithoutDuplicates(step->GetBonusReward(), &items);
    }
    return items;
}

bool QuestActions::IsVisible() const {
    if (WindowStatus != QuestWindowStatus::Normal) return WindowStatus == QuestWindowStatus::ForcedVisible;
    return IsConditionalStage() && (!Orders || !Orders->IsComplete);
}

bool QuestActions::IsCutsceneActive() {
    TutorialBase* first = Extensions::First(Active);
    if (!first) return false;
    auto* stage = dynamic_cast<QuestActions*>(first);
    return stage ? !stage->IsConditionalStage() : !first->IsWeak();
}

void QuestActions::Show() {
    if (auto* step = dynamic_cast<QuestLogic*>(Stage())) return step->Show();
    for (const Ref<QuestLogic>& step : logic) {
        if (step->IsPlaying()) return step->Show();
    }
    Log::Warning("No targets or logic. Can't say what to show");
}

void QuestActions::ShowObject(SceneObject* object) {
    if (auto camera = GameCamera::instance()) camera->ShowObject(object, this);
}

// ---- Playing ----

void QuestActions::OnBegin() {
    Extensions::Tell(OnGlobalQuestActionBegin, OwnerQuest->name, StageIndex());
    TutorialBase::OnBegin();
}

void QuestActions::OnStop() {
    FloatingGUI::ClearVisible(this);
    auto camera = GameCamera::instance();
    if (camera && !IsConditionalStage()) camera->Zoom(GameCamera::ZoomLevel::Normal);
    Extensions::Tell(OnGlobalQuestActionEnd, OwnerQuest->name, StageIndex());
    TutorialBase::OnStop();
}

void QuestActions::Abandon() {
    if (Orders) {
        Orders->IsComplete = true;
        Orders->Stop();
    }
    Stop();
}

// ---- Saves ----

int QuestActions::GetSaveHash() const {
    return int(Stages.size() + 100 * logic.size());
}

JsonObject QuestActions::Serialize() {
    if (!IsConditionalStage()) return nullptr;
    JsonArray steps;
    for (const Ref<QuestLogic>& step : logic) steps.Add(step->Serialize());
    return {{"d", steps}, {"h", GetSaveHash()}, {"l", LevelFixed}};
}

void QuestActions::Deserialize(const JsonObject& record) {
    LevelFixed = JSONHelper::Get(record, "l", Player::Current()->level());
    auto steps = JSONHelper::Get<JsonArray>(record, "d");
    if (!steps) return;
    if (JSONHelper::Get(record, "h", 0) != GetSaveHash()) {
        return Log::Warning("Quest was modified. Old savedata does not work");
    }
    for (int i = 0; i < std::min(steps.Count(), int(logic.size())); ++i) {
        logic[std::size_t(i)]->Deserialize(steps[i].AsObject());
    }
}

// ---- A line of the window ----

QuestActions::Objective::Objective(QuestLogic* owner, std::string text, int progress, int maxProgress,
                                   const Sprite* icon, std::string hint)
    : Owner(owner),
      Text(std::move(text)),
      Progress(progress),
      MaxProgress(maxProgress),
      Hint(std::move(hint)),
      icon(icon) {}

QuestActions::Objective::Objective(QuestLogic* owner, std::string text, bool isDone, const Sprite* icon,
                                   std::string hint)
    : Objective(owner, std::move(text), int(isDone), 1, icon, std::move(hint)) {}

bool QuestActions::Objective::IsComplete() const {
    return Progress >= MaxProgress || IsSkipped();
}

bool QuestActions::Objective::IsSkipped() const {
    return Owner->IsSkipped;
}

void QuestActions::Objective::Skip() {
    Owner->Skip();
}

void QuestActions::Objective::Show() const {
    if (Owner) Owner->Show();
}

const Sprite* QuestActions::Objective::Icon() const {
    if (icon) return icon;
    QuestActions* stage = Owner->OwnerActions();
    return stage && stage->OwnerQuest ? stage->OwnerQuest->icon : nullptr;
}

int QuestActions::Objective::ScalePrice(int price) const {
    float left = std::clamp(float(MaxProgress - Progress) / float(MaxProgress), 0.0f, 1.0f);
    return std::max(1, RoundUp(float(price) * left));
}
