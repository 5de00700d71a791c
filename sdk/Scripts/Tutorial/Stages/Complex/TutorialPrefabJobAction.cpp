#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobAction.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Scripts/GUI/Windows/ITargetedWindow.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionArrow.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraZoom.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionClearTarget.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecute.h"
#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectReceipe.h"

using Arrow = TutorialActionArrow::Mode;
using TutorialPosition = UITutorialInterface::TutorialPosition;

void TutorialPrefabJobAction::Fields(FieldVisitor& fields) {
    TutorialPrefab::Fields(fields);
    fields("Item", Item)("TextTap", TextTap)("TextAction", TextAction)("TextFail", TextFail);
    fields("SpeakerObject", SpeakerObject)("UnblockOpenPart", UnblockOpenPart)("OneIsEnough", OneIsEnough);
    fields("RequiredActions", RequiredActions)("DoNotCloseWindow", DoNotCloseWindow);
}

// ---- From begin to end ----

void TutorialPrefabJobAction::OnBegin() {
    inTargets = Owner->Targets();
    FilterTargets();
    int count = int(Owner->Targets().size());
    int required = OneIsEnough ? 1 : RequiredActions;
    requiredTargetCount = required > 0 ? std::max(0, count - required) : 0;
    if (requiredTargetCount >= count) return Complete();
    Subscribe();
    AddStages();
    GameCamera::Allow(waitStage, GameCamera::Restrictions::None, inTargets);
    GUIManager::OnWindowOpened().Add(this, &TutorialPrefabJobAction::CheckWindow);
    GUIManager::OnWindowClosed().Add(this, &TutorialPrefabJobAction::CheckWindow);
    UIEventManager::onReciepeDragEnd.Add(this, &TutorialPrefabJobAction::OnReciepeDragEnd);
    EntityBase::OnEntityDestroy.Add(this, &TutorialPrefabJobAction::OnDestroyed);
}

void TutorialPrefabJobAction::AddStages() {
    AddCall([this] {
        if (!CheckFailed()) return StateChange(repeatStageLater);
        Unblock();
    });
    AddDialog(TextTap, !UnblockOpenPart, TutorialPosition::Top, UnblockOpenPart, SpeakerObject);
    AddStage<TutorialActionCameraZoom>()->Zoom = GameCamera::ZoomLevel::Close;
    AddCall([this] { FollowAll(); });
    ShowTapArrow();
    tapStage = LastStage();
    AddPause();

    repeatStageLater = AddCall([this] { GameCamera::Disallow(this); });
    AddDialog(TextAction, true, TutorialPosition::TopRight, false, SpeakerObject);
    AddStage<TutorialActionSelectReceipe>()->Data = Item;
    AddStage<TutorialActionArrow>()->ArrowMode = Arrow::UI2Entity;
    waitStage = AddPause();
    AddPause();

    failStage = AddStage<TutorialActionClearTarget>();
    AddStage<TutorialActionArrow>()->ArrowMode = Arrow::Hide;
    AddDialog(TextFail, true, TutorialPosition::Top, DoNotCloseWindow, SpeakerObject);
    AddCall([this] { StartOver(); });
}

TutorialStage* TutorialPrefabJobAction::AddCall(std::function<void()> call) {
    auto* stage = AddStage<TutorialActionExecute>();
    stage->Action = std::move(call);
    return stage;
}

void TutorialPrefabJobAction::ShowTapArrow() {
    AddStage<TutorialActionArrow>()->Set(Arrow::FirstEntity, Vector3::Up(), 0);
}

void TutorialPrefabJobAction::OnEnd() {
    GUIManager::OnWindowOpened().Remove(this, &TutorialPrefabJobAction::CheckWindow);
    GUIManager::OnWindowClosed().Remove(this, &TutorialPrefabJobAction::CheckWindow);
    UIEventManager::onReciepeDragEnd.Remove(this, &TutorialPrefabJobAction::OnReciepeDragEnd);
    EntityBase::OnEntityDestroy.Remove(this, &TutorialPrefabJobAction::OnDestroyed);
    if (waitStage) GameCamera::Disallow(waitStage);
    HideMessage();
    FloatingGUI::Hide(PointerOwner());
    Owner->Targets() = std::move(inTargets);
    inTargets.clear();
    Unsubscribe();
    jobs.clear();
    CloseWindows();
}

// ---- Targets and their windows ----

void TutorialPrefabJobAction::FilterTargets() {
    EntityList& targets = Owner->Targets();
    targets.clear();
    jobs.clear();
    for (const Ref<EntityBase>& entity : inTargets) {
        auto queue = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
        if (!queue || CheckComplete(queue)) continue;
        targets.push_back(entity);
        jobs.push_back(queue);
    }
}

void TutorialPrefabJobAction::FollowAll() {
    GameCamera::Objects shown = GameCamera::CurrentZoomTargets();
    ObjectList views = TargetViews();
    if (!views.empty()) Extensions::AddOnce(shown, views.front());
    GameCamera::instance()->Follow(shown);
}

bool TutorialPrefabJobAction::IsUsed(const WindowBase* window) {
    static const std::vector<const ClassInfo*> WindowsUsed{&ClassInfo::Of<UIFeedBase>()};
    return std::ranges::any_of(WindowsUsed,
                               [&](const ClassInfo* type) { return window->GetClass().IsA(*type); });
}

bool TutorialPrefabJobAction::IsRightTargeted(const WindowBase* window) const {
    auto* targeted = dynamic_cast<const ITargetedWindow*>(window);
    if (!targeted) return true;
    std::vector<EntityBase*> shown = targeted->GetTargets();
    return std::ranges::any_of(LivingTargets(), [&](const Ref<EntityBase>& target) {
        return Extensions::Contains(shown, target.Get());
    });
}

bool TutorialPrefabJobAction::CheckFailed() const {
    return std::ranges::none_of(WindowBase::Opened(), [this](const WindowBase* window) {
        return IsUsed(window) && IsRightTargeted(window);
    });
}

void TutorialPrefabJobAction::CloseWindows() {
    if (DoNotCloseWindow) return;
    isClosing = true;
    GUIManager::CloseAllWindows(false);
    isClosing = false;
}

// ---- What the player does ----

void TutorialPrefabJobAction::CheckWindow(WindowBase* window) {
    bool isOurs = !isClosing && !IsComplete() && IsUsed(window) && IsRightTargeted(window);
    if (!isOurs || CheckWait()) return;
    StateChange(CheckFailed() ? failStage : repeatStageLater);
}

// By the next frame the job has begun, if the recipe was let go over its building.
void TutorialPrefabJobAction::OnReciepeDragEnd(int, bool) {
    Extensions::CallTimeout(this, [this] { CheckWait(); });
}

bool TutorialPrefabJobAction::CheckWait() {
    if (IsComplete() || !waitStage || currentStage() != waitStage) return false;
    if (!CheckConditions()) Fail();
    return true;
}

bool TutorialPrefabJobAction::CheckConditions() {
    if (IsComplete()) return true;
    bool isDone = std::ranges::all_of(
        jobs, [this](const Ref<ComponentJobQueueData>& queue) { return !queue || CheckComplete(queue); });
    if (isDone) Complete();
    return isDone;
}

// The others must do it, if there are any.
void TutorialPrefabJobAction::OnDestroyed(EntityBase* entity, bool isTownClosing) {
    if (isTownClosing || IsComplete() || std::erase(inTargets, Ref<EntityBase>(entity)) == 0) return;
    auto isGone = [entity](const Ref<ComponentJobQueueData>& queue) {
        return !queue || queue->Entity() == entity;
    };
    if (std::erase_if(jobs, isGone) == 0) return;
    requiredTargetCount = std::max(0, requiredTargetCount - 1);
    if (!CheckConditions()) StartOver();
}

void TutorialPrefabJobAction::Fail() {
    bool isWindowOpen = !CheckFailed();
    FilterTargets();
    int left = int(Owner->Targets().size());
    if (left <= requiredTargetCount) {
        TutorialJobActionSuccess(instanceName(), left);
        return Complete();
    }
    TutorialJobActionFail(instanceName());
    if (isWindowOpen) CloseWindows();
    StateChange(failStage);
}

void TutorialPrefabJobAction::StartOver() {
    FilterTargets();
    FollowAll();
    if (!CheckFailed()) return StateChange(repeatStageLater);
    Unblock();
    StateChange(tapStage);
}

void TutorialPrefabJobAction::Unblock() {
    if (UnblockOpenPart) GameCamera::Allow(this, GameCamera::Restrictions::Everything);
}
