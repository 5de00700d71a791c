#include "game/Scripts/GUI/UIActiveQuest.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/UiActiveQuestButton.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// What begins sooner after the start is no news.
constexpr double quietTime = 5;

bool IsSecondary(const WindowBase* window) {
    return window && window->Has(WindowSettings::Secondary);
}

}  // namespace

void UIActiveQuest::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("questGuiList", questGuiList);
}

void UIActiveQuest::OnWake() {
    current.TakeLatest(this);
    loadTime = Time::Now();
    Player::OnBeforeLoad.Add(this, &UIActiveQuest::OnBeforeLoad);
    Player::OnAfterLoaded.Add(this, &UIActiveQuest::OnAfterLoaded);
    Player::OnActiveChanged.Add(this, &UIActiveQuest::OnActiveChanged);
    GUIManager::OnWindowOpened().Add(this, &UIActiveQuest::OnWindowOpened);
    GUIManager::OnWindowClosed().Add(this, &UIActiveQuest::OnWindowClosed);
    ZQQuestManager::OnQuestPending.Add(this, [this](const QuestData*) { Reset(); });
    ZQQuestManager::OnQuestStage.Add(this, [this](QuestActionsOrder*, QuestActions*) { Reset(); });
    ZQQuestManager::OnQuestBegin.Add(this, &UIActiveQuest::OnQuestBegin);
    ZQQuestManager::OnQuestComplete.Add(this, &UIActiveQuest::OnQuestComplete);
}

void UIActiveQuest::Release() {
    for (int i = questGuiList->count(); i-- > 0;) {
        static_cast<UiActiveQuestButton*>(questGuiList->Item(i))->DisableObject();
    }
}

void UIActiveQuest::Reset(QuestActionsOrder*) {
    Release();
    questGuiList->Clear();
    int place = 0;
    for (QuestActionsOrder* order : Player::Current()->Quests->ActiveQuests()) {
        if (!order->Active() || !order->Active()->IsVisible()) continue;
        auto button = questGuiList->Cell<UiActiveQuestButton>(place++);
        button->Init(order, Extensions::Contains(newtList, order->OwnerQuest));
    }
}

void UIActiveQuest::ResetList() {
    if (current) current->Reset();
}

// ---- When it shows ----

void UIActiveQuest::SetVisible(bool isVisible) {
    questGuiList->GetObject()->SetActive(isVisible);
}

void UIActiveQuest::OnBeforeLoad(Player*, bool) {
    Release();
    newtList.clear();
}

void UIActiveQuest::OnAfterLoaded(Player* player, bool) {
    if (!player->IsCurrent()) return SetVisible(false);
    newtList.clear();
    Reset();
}

void UIActiveQuest::OnActiveChanged(Player* player) {
    if (player && player->IsCurrent()) {
        OnWindowClosed(nullptr);
    } else {
        SetVisible(false);
    }
}

void UIActiveQuest::OnWindowOpened(WindowBase* window) {
    if (!IsSecondary(window) && GUIManager::AnyWindowsOpened(true, false)) SetVisible(false);
}

void UIActiveQuest::OnWindowClosed(WindowBase* window) {
    bool isAtHome = Player::Active() == Player::Current();
    if (isAtHome && !IsSecondary(window) && !GUIManager::AnyWindowsOpened(true, true)) SetVisible(true);
}

// ---- Quests come and go ----

void UIActiveQuest::OnQuestBegin(QuestActionsOrder* order) {
    if (Time::Now() - loadTime < quietTime) return;
    if (!order->IsLoaded()) Extensions::AddOnce(newtList, order->OwnerQuest);
    Reset();
}

void UIActiveQuest::OnQuestComplete(QuestActionsOrder* order) {
    for (GUIItem* item : questGuiList->ActiveItems()) {
        auto* button = static_cast<UiActiveQuestButton*>(item);
        if (order && button->QuestActionsOrder() == order) {
            button->HideAnim();
            return;
        }
    }
    Reset();
}
