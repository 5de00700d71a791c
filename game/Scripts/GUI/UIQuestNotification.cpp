#include "game/Scripts/GUI/UIQuestNotification.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/MobPicture.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"

void UIQuestNotification::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Panel", Panel)("ShineEffect", ShineEffect)("mob", mob)("icon", icon);
}

void UIQuestNotification::OnWake() {
    instance.TakeLatest(this);
    HideAll();
    ZQQuestManager::OnQuestPending.Add(this, &UIQuestNotification::OnQuestPending);
    Player::OnBeforeLoad.Add(this, [this](Player*, bool) { HideAll(); });
    // Whatever may come into its way, or go out of it.
    auto refresh = [this](auto...) { Refresh(); };
    TutorialBase::OnGlobalStartEvent.Add(this, refresh);
    TutorialBase::OnGlobalStopEvent.Add(this, refresh);
    Tutorials::OnBegin.Add(this, refresh);
    Tutorials::OnEnd.Add(this, refresh);
    GUIManager::OnWindowOpened().Add(this, refresh);
    GUIManager::OnWindowClosed().Add(this, refresh);
    GameCamera::OnUpdateRestrictions.Add(this, refresh);
    if (auto map = Map::instance()) map->onObjectDeselect.Add(this, refresh);
}

bool UIQuestNotification::CanShow() const {
    bool isInLesson = std::ranges::any_of(
        Tutorials::Active, [](const Ref<Tutorial>& lesson) { return lesson && !lesson->IsWeak(); });
    return !isInLesson && Player::Active() == Player::Current() &&
           !GameCamera::IsRestricted(MapRestrictions::Clicks) &&
           !GUIManager::AnyWindowsOpened(false, false) && !QuestActions::IsCutsceneActive();
}

// ---- A quest is offered ----

void UIQuestNotification::OnQuestPending(const QuestData* pending) {
    StopRoutines(this);
    if (quest) return PendQuest(pending);
    StartRoutine(this, WaitPend(pending));
}

Routine UIQuestNotification::WaitPend(const QuestData* pending) {
    co_await Seconds(1);
    PendQuest(pending);
}

void UIQuestNotification::PendQuest(const QuestData* pending) {
    if (!pending) return;
    quest = pending;
    // It appears anew, also when somebody else stood there.
    Panel->SetActive(false);
    Refresh();
}

void UIQuestNotification::OnPointerClick(PointerEvent&) {
    const QuestData* announced = quest;
    HideAll();
    if (announced) Player::Current()->Quests->QuestPendingBegin(announced);
}

// ---- The panel ----

void UIQuestNotification::HideAll() {
    StopRoutines(this);
    quest = nullptr;
    Refresh();
}

void UIQuestNotification::Refresh() {
    bool isShown = quest && CanShow();
    if (isShown == Panel->IsActive()) return;
    Panel->SetActive(isShown);
    if (!isShown) return;
    mob->Show(quest->GiverPrefab);
    icon->GetObject()->SetActive(!quest->GiverPrefab);
    icon->sprite = quest->icon;
    PlayAppearance();
}

void UIQuestNotification::PlayAppearance() {
    auto all = [](float factor) { return Vector3::One() * factor; };
    TweenScaleMulti::Begin(Panel, 0.4f, Vector3::One(), {all(0.1f), all(1.1f), all(1)});
    TweenScaleMulti::Begin(ShineEffect, 3, Vector3::One(), {all(0.1f), all(3), all(3), all(3), all(1.2f)});
}
