#include "sdk/Scripts/Quests/Actions/QuestActionPutReward.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

using AutoCollectMode = QuestActions::AutoCollectMode;

void QuestActionPutReward::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("CollectMode", CollectMode);
}

void QuestActionPutReward::Begin() {
    quest = dynamic_cast<QuestActions*>(Root());
    if (!quest || !quest->Orders) {
        Log::Warning("Can be used in quests only!");
        return Complete();
    }
    // A quest pays once.
    if (quest->Orders->IsComplete) return Complete();
    int experience = ItemDatabase::instance()->expId();
    gotExp = std::ranges::any_of(quest->GetReward(),
                                 [&](const SharedItem& item) { return item->id() == experience; });
    ZQQuestManager::OnQuestClaimed.Add(this, &QuestActionPutReward::Waiting);
    if (gotExp) UIItemCountSlider::OnAnimationEnd.Add(this, &QuestActionPutReward::CheckAnim);
    Player::Current()->Quests->PutReward(quest->Orders);
    if (CollectMode != AutoCollectMode::Manual) {
        if (TryComplete()) return;
        ZQQuestManager::OnQuestUpdateProgress.Add(this, &QuestActionPutReward::CheckProgress);
    }
    if (quest->IsVisible()) return;
    // Nobody can claim it where there is no button. What has no room then comes with the quest's end.
    Player::Current()->Items->CanAddItems(quest->GetReward()) ? OnQuestClosed() : WaitForCalm();
}

void QuestActionPutReward::End() {
    StopRoutines(this);
    if (window) window->OnThisClosed.Remove(this, &QuestActionPutReward::OnQuestClosed);
    GUIManager::OnWindowClosed().Remove(this, &QuestActionPutReward::GuiManagerOnOnWindowClosed);
    UIItemCountSlider::OnAnimationEnd.Remove(this, &QuestActionPutReward::CheckAnim);
    ZQQuestManager::OnQuestClaimed.Remove(this, &QuestActionPutReward::Waiting);
    ZQQuestManager::OnQuestUpdateProgress.Remove(this, &QuestActionPutReward::CheckProgress);
}

// ---- Until it is claimed ----

bool QuestActionPutReward::TryComplete() {
    if (!quest->IsComplete() || !Player::Current()->Items->CanAddItems(quest->GetReward())) return false;
    if (CollectMode != AutoCollectMode::AutoOpen) {
        OnQuestClosed();
        return true;
    }
    QuestsInterface::Show(quest->Orders, true);
    window = GUIManager::GetOpened<QuestsInterface>();
    if (window) window->OnThisClosed.Add(this, &QuestActionPutReward::OnQuestClosed);
    return bool(window);
}

void QuestActionPutReward::CheckProgress(QuestActions* stage, QuestLogic*) {
    if (stage != quest || !TryComplete()) return;
    ZQQuestManager::OnQuestUpdateProgress.Remove(this, &QuestActionPutReward::CheckProgress);
}

void QuestActionPutReward::OnQuestClosed() {
    if (window) window->OnThisClosed.Remove(this, &QuestActionPutReward::OnQuestClosed);
    // When it is paid now, Waiting hears of it.
    if (quest->Orders->IsComplete || !Player::Current()->Quests->GetReward(quest->Orders)) WaitForCalm();
}

// ---- Until the player has seen it ----

void QuestActionPutReward::Waiting(const QuestData* claimed, ItemList) {
    if (claimed == quest->OwnerQuest) WaitForCalm();
}

void QuestActionPutReward::CheckAnim(int itemId) {
    bool isWaiting = Extensions::Contains(Player::Current()->Quests->GetRewardsPending(), quest->Orders);
    if (itemId != ItemDatabase::instance()->expId() || isWaiting) return;
    UIItemCountSlider::OnAnimationEnd.Remove(this, &QuestActionPutReward::CheckAnim);
    gotExp = false;
    WaitForCalm();
}

void QuestActionPutReward::GuiManagerOnOnWindowClosed(WindowBase*) {
    GUIManager::OnWindowClosed().Remove(this, &QuestActionPutReward::GuiManagerOnOnWindowClosed);
    WaitForCalm();
}

void QuestActionPutReward::WaitForCalm() {
    StopRoutines(this);
    StartRoutine(this, CompleteTimout());
}

Routine QuestActionPutReward::CompleteTimout() {
    if (gotExp) {
        co_await Seconds(5);
        gotExp = false;
        co_return Complete();
    }
    co_await Seconds(0.1);
    if (!GUIManager::AnyWindowsOpened(true, false)) co_return Complete();
    GUIManager::OnWindowClosed().Add(this, &QuestActionPutReward::GuiManagerOnOnWindowClosed);
}
