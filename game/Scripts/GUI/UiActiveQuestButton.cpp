#include "game/Scripts/GUI/UiActiveQuestButton.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/GUI/UIActiveQuest.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void UiActiveQuestButton::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("image", image)("button", button)("indicatorDone", indicatorDone);
    fields("indicatorUpdate", indicatorUpdate)("indicatorNew", indicatorNew)("shine", shine)("anim", anim);
}

void UiActiveQuestButton::OnWake() {
    button->onClick.Add(this, &UiActiveQuestButton::OnClick);
    anim->onFinish.Add(this, [this](const std::string& title) {
        if (title == "Hide") HideAnimEnd();
    });
}

void UiActiveQuestButton::OnEnabled() {
    if (isInitialized && !order) {
        if (!HideAnim()) DisableObject();
    } else if (!isShown) {
        isShown = true;
        anim->Play("New");
    }
}

void UiActiveQuestButton::OnClick() {
    if (!order) return Complete();
    HideIndicators();
    QuestsInterface::Show(order, true);
}

// ---- Its quest ----

QuestActionsOrder* UiActiveQuestButton::QuestActionsOrder() const {
    return order;
}

void UiActiveQuestButton::SetOrder(::QuestActionsOrder* value) {
    if (order == value) return;
    if (order) {
        order->OnStartEvent.Remove(this, &UiActiveQuestButton::StateChanged);
        order->OnStopEvent.Remove(this, &UiActiveQuestButton::OnOrderStopped);
    }
    ZQQuestManager::OnQuestUpdateProgress.Remove(this, &UiActiveQuestButton::OnQuestUpdated);
    ZQQuestManager::OnQuestWaitForClaim.Remove(this, &UiActiveQuestButton::OnWaitForClaim);
    ZQQuestManager::OnQuestClaimed.Remove(this, &UiActiveQuestButton::OnClaimed);
    order = value;
    if (!order) return;
    order->OnStartEvent.Add(this, &UiActiveQuestButton::StateChanged);
    order->OnStopEvent.Add(this, &UiActiveQuestButton::OnOrderStopped);
    ZQQuestManager::OnQuestUpdateProgress.Add(this, &UiActiveQuestButton::OnQuestUpdated);
    ZQQuestManager::OnQuestWaitForClaim.Add(this, &UiActiveQuestButton::OnWaitForClaim);
    ZQQuestManager::OnQuestClaimed.Add(this, &UiActiveQuestButton::OnClaimed);
}

void UiActiveQuestButton::Init(::QuestActionsOrder* value, bool isNew) {
    SetOrder(value);
    isInitialized = true;
    isHiding = false;
    SetIsClickable(true);
    HideAllIndicators();
    image->sprite = order->OwnerQuest->icon;
    if (IsComplete()) {
        ShowDone();
    } else if (isNew) {
        ShowNew();
    }
    isShown = IsIconVisible();
    GetObject()->SetActive(isShown);
    anim->Play(isShown ? "New" : "Default");
}

bool UiActiveQuestButton::IsClickable() const {
    return button->usable;
}
void UiActiveQuestButton::SetIsClickable(bool value) {
    button->SetUsable(value);
}

bool UiActiveQuestButton::IsComplete() const {
    return Player::Current()->Quests->IsClaimable(order) ||
           std::ranges::all_of(order->Acts,
                               [](const Ref<QuestActions>& stage) { return stage->IsComplete(); });
}

bool UiActiveQuestButton::IsIconVisible() const {
    return order && order->Active() && order->Active()->IsVisible();
}

bool UiActiveQuestButton::IsHiddenQuest() const {
    return !order || std::ranges::none_of(order->Acts, &QuestActions::IsVisible, &Ref<QuestActions>::Get);
}

void UiActiveQuestButton::StateChanged(QuestActions*) {
    GetObject()->SetActive(IsIconVisible());
}

void UiActiveQuestButton::OnQuestUpdated(QuestActions* stage, QuestLogic*) {
    if (!order) {
        Log::Error("Quest Button ( " + GetObject()->name +
                   " ) is subscribed even though quest does not exists");
        return DisableObject();
    }
    if (!stage || stage != order->Active()) return;
    IsComplete() ? ShowDone() : ShowUpdate();
}

// Not every step tells of its progress.
void UiActiveQuestButton::OnWaitForClaim(const QuestData* quest) {
    if (order && quest == order->OwnerQuest && IsComplete()) ShowDone();
}

void UiActiveQuestButton::OnClaimed(const QuestData* quest, ItemList) {
    if (order && quest == order->OwnerQuest) Complete();
}

// ---- Marks ----

void UiActiveQuestButton::HideAllIndicators() {
    indicatorNew->SetActive(false);
    shine->SetActive(false);
    indicatorDone->GetObject()->SetActive(false);
    indicatorUpdate->GetObject()->SetActive(false);
}

void UiActiveQuestButton::ClearNew() {
    if (!indicatorNew->IsActive()) return;
    indicatorNew->SetActive(false);
    if (order && UIActiveQuest::instance()) UIActiveQuest::instance()->RemoveFromNew(order->OwnerQuest);
}

void UiActiveQuestButton::HideIndicators() {
    indicatorUpdate->GetObject()->SetActive(false);
    ClearNew();
}

void UiActiveQuestButton::ShowDone() {
    HideIndicators();
    shine->SetActive(true);
    indicatorDone->GetObject()->SetActive(true);
    indicatorDone->FinalPulse(0.5f);
}

void UiActiveQuestButton::ShowNew() {
    indicatorNew->SetActive(true);
}

void UiActiveQuestButton::ShowUpdate() {
    ClearNew();
    shine->SetActive(false);
    indicatorDone->GetObject()->SetActive(false);
    indicatorUpdate->GetObject()->SetActive(true);
    indicatorUpdate->FinalPulse(0.5f);
}

// ---- The quest ends ----

bool UiActiveQuestButton::HideAnim() {
    if (!GetObject()->IsActiveInScene()) return false;
    isHiding = true;
    SetIsClickable(false);
    anim->Play("Hide");
    return true;
}

void UiActiveQuestButton::HideAnimEnd() {
    auto camera = GameCamera::instance();
    Vector3 corners[4];
    RectangleNode::Of(GetObject())->WorldCorners(corners);
    Vector3 middle = (corners[0] + corners[2]) / 2;
    if (camera) ClickerObjectBase::PlayPuff(camera->ScreenPointToNavCoord({middle.x, middle.y}), "Puff");
    DisableObject();
}

void UiActiveQuestButton::OnOrderStopped() {
    // Whoever heard of it first may have given the button to another quest.
    if (!order || !order->Active()) Complete();
}

void UiActiveQuestButton::Complete() {
    // It frees itself when it has gone.
    if (isHiding) return SetOrder(nullptr);
    DisableObject();
}

void UiActiveQuestButton::DisableObject() {
    SetOrder(nullptr);
    isInitialized = false;
    isShown = false;
    isHiding = false;
    HideAllIndicators();
    GetObject()->SetActive(false);
}
