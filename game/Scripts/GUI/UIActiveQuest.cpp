#include "game/Scripts/GUI/UIActiveQuest.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/UiActiveQuestButton.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {

// From one button to the next.
constexpr float step = 98;
// What begins sooner after a load is no news.
constexpr double quietTime = 5;
constexpr const char* columnSection = "questColumn";
constexpr const char* newsSection = "questNews";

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
    Keep(columnSection, column);
    Keep(newsSection, newtList);
}

void UIActiveQuest::OnDestroy() {
    PlayerData::SerializationUnsubscribe(columnSection);
    PlayerData::SerializationUnsubscribe(newsSection);
}

void UIActiveQuest::Release() {
    for (int i = questGuiList->count(); i-- > 0;) {
        static_cast<UiActiveQuestButton*>(questGuiList->Item(i))->DisableObject();
    }
}

void UIActiveQuest::Reset(QuestActionsOrder*) {
    const ZQQuestManager& quests = *Player::Current()->Quests;
    std::vector<const QuestData*> shown;
    for (QuestActionsOrder* order : quests.ActiveQuests()) {
        if (order->Active() && order->Active()->IsVisible()) shown.push_back(order->OwnerQuest);
    }
    auto isShown = [&](const QuestData* quest) { return Extensions::Contains(shown, quest); };
    for (const QuestData* quest : shown) {
        if (Extensions::Contains(column, quest)) continue;
        if (std::ranges::all_of(column, isShown)) column.push_back(nullptr);
        *std::ranges::find_if_not(column, isShown) = quest;
    }
    for (int place = 0; place < int(column.size()); ++place) {
        const QuestData* quest = column[std::size_t(place)];
        auto* button = static_cast<UiActiveQuestButton*>(questGuiList->getElement(place, isShown(quest)));
        if (!isShown(quest)) {
            button->DisableObject();
            continue;
        }
        RectangleNode::Of(button->GetObject())->SetOwnPosition({step / 2, -step * (float(place) + 0.5f)});
        button->Init(quests.GetActive(quest), Extensions::Contains(newtList, quest));
    }
}

void UIActiveQuest::ResetList() {
    if (current) current->Reset();
}

void UIActiveQuest::Keep(const char* section, std::vector<const QuestData*>& list) {
    auto save = [&list](Player*) {
        JsonArray saved;
        for (const QuestData* quest : list) saved.Add(quest ? quest->id : -1);
        return saved;
    };
    auto load = [&list](Player* player, const JsonArray& saved) {
        if (!player->IsCurrent()) return;
        list.clear();
        for (const LooseValue& id : saved) {
            list.push_back(QuestDatabase::instance()->Item(Extensions::Cast<int>(id)));
        }
    };
    PlayerData::SerializationSubscribe<JsonArray>(section, save, load);
}

// ---- When it shows ----

void UIActiveQuest::SetVisible(bool isVisible) {
    questGuiList->GetObject()->SetActive(isVisible);
}

void UIActiveQuest::OnBeforeLoad(Player*, bool) {
    Release();
    loadTime = Time::Now();
}

void UIActiveQuest::OnAfterLoaded(Player* player, bool) {
    if (!player->IsCurrent()) return SetVisible(false);
    // The column may be another one.
    Release();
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
