#include "sdk/Scripts/GUI/UITutorialInterface.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/MobPicture.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Player.h"

namespace {

bool HasDarkBackdrop(const WindowBase* window) {
    return !window->Has(WindowSettings::HideDarkBack) && !window->Has(WindowSettings::UseTransparentBack);
}

}  // namespace

// ---- For lessons ----

void UITutorialInterface::Show(const std::string& text, Action onNext, TutorialPosition position,
                               bool forceButton, Object* mob, bool closeOnAnyClick) {
    Ref<UITutorialInterface> window = instance;
    if (!window) {
        // Who waits for the sentence must not wait for ever.
        Log::Error("There is no window for \"" + text + "\"");
        if (onNext) onNext();
        return;
    }
    window->SetPassing((!onNext && forceButton) || closeOnAnyClick);
    window->nextButton->GetObject()->SetActive(bool(onNext));
    Action before = std::exchange(window->OnNext, std::move(onNext));
    window->Say(text, position, mob);
    // The sentence before is over. What follows it may speak through this window again.
    if (before) before();
    // Whoever forbids the window doesn't hold up the lesson.
    if (!window->IsOpened()) window->EndSentence();
}

void UITutorialInterface::Hide(bool weak) {
    if (IsOpen() && !(weak && instance->justShown == Time::Frame())) instance->Close();
}

bool UITutorialInterface::IsOpen() {
    return instance && instance->GetObject()->IsActive() && instance->IsOpened();
}

Ref<Button> UITutorialInterface::NextButton() {
    return instance ? instance->nextButton : nullptr;
}

Ref<SceneObject> UITutorialInterface::DialogBubblePrefab() {
    return instance ? instance->dialogBubblePrefab : nullptr;
}

// ---- The window ----

void UITutorialInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("nextButton", nextButton)("text", text)("place", place)("dialogBubblePrefab", dialogBubblePrefab);
    fields("tail", tail)("mobPanel", mobPanel)("mobParent", mobParent)("mainPanel", mainPanel);
}

void UITutorialInterface::OnWake() {
    instance.TakeLatest(this);
    startTailSize = tail->ownSize;
    nextButton->onClick.Add(this, &UITutorialInterface::NextStep);
    Player::OnBeforeLoad.Add(this, &UITutorialInterface::OnBeforeLoad);
}

void UITutorialInterface::Say(const std::string& newText, TutorialPosition newPosition, Object* mob) {
    text->text = newText;
    CloseCancel();
    if (!IsOpened()) Open();
    SetPosition(newPosition);
    justShown = Time::Frame();
    ShowSpeaker(mob);
}

void UITutorialInterface::OnOpen() {
    CloseCancel();
    // It may still be where it pointed before.
    isPlaced = false;
    onTutorialOpen(this);
}

void UITutorialInterface::OnClose() {
    SetPassing(false);
    EndSentence();
    onTutorialClose(this);
}

void UITutorialInterface::NextStep() {
    Close();
    EndSentence();
}

void UITutorialInterface::EndSentence() {
    if (Action action = std::exchange(OnNext, {})) action();
}

// The next sentence may come at once, and the window stays then.
bool UITutorialInterface::TryClose() {
    if (IsOpen() && !CloseRoutine.IsRunning()) CloseRoutine = StartRoutine(this, CloseLater());
    return false;
}

Routine UITutorialInterface::CloseLater() {
    co_await NextFrame();
    co_await NextFrame();
    // Only a closed window can be opened for what follows.
    Action action = std::exchange(OnNext, {});
    Close(true);
    if (action) action();
}

// The town of the lesson goes, and nothing follows.
void UITutorialInterface::OnBeforeLoad(Player*, bool) {
    OnNext = {};
    if (IsOpened()) Close(true);
}

void UITutorialInterface::SetPassing(bool isPassing) {
    GameCamera::OnClick.Remove(this, &UITutorialInterface::OnMapClick);
    GUIManager::OnWindowOpened().Remove(this, &UITutorialInterface::GUIManager_OnAnyOpen);
    if (!isPassing) return;
    GameCamera::OnClick.Add(this, &UITutorialInterface::OnMapClick);
    GUIManager::OnWindowOpened().Add(this, &UITutorialInterface::GUIManager_OnAnyOpen);
}

// ---- Where it is ----

void UITutorialInterface::SetPosition(TutorialPosition value) {
    using enum TutorialPosition;
    if (isPlaced && value == position) return;
    isPlaced = true;
    position = value;
    bool isRight = value == TopRight || value == BottomRight || value == OverHead;
    bool isTop = value == TopLeft || value == TopRight || value == Top;
    mainPanel->anchorLow = mainPanel->anchorHigh = {isRight ? 1.0f : 0.0f, isTop ? 1.0f : 0.0f};
    // The panel is mirrored, and what is read in it isn't.
    Vector3 scale(isRight ? -1.0f : 1.0f, 1, 1);
    for (SceneObject* object : {text->GetObject(), mainPanel->GetObject()}) object->SetLocalScale(scale);
    // A button's scale shows whether it is pressed.
    nextButton->GetObject()->SetLocalRotation(Quaternion::Euler(0, isRight ? 180.0f : 0.0f, 0));
    float height = mainPanel->Size().y;
    // The tail leads to the middle of the screen.
    tail->anchorLow.y = tail->anchorHigh.y = isTop ? 0.0f : 1.0f;
    tail->GetObject()->SetLocalScale({1, isTop ? 1.0f : -1.0f, 1});
    Vector2 overlap = tail->OwnPosition();
    tail->SetOwnPosition({overlap.x, std::abs(overlap.y) * (isTop ? 1.0f : -1.0f)});
    mainPanel->SetOwnPosition({0, (isTop ? mainPanel->pivot.y - 1 : mainPanel->pivot.y) * height});
}

void UITutorialInterface::AttachTail(SceneObject* target) {
    tailRoutine.Stop();
    // Who speaks without one is seen in the window.
    tail->GetObject()->SetActive(target != nullptr);
    if (target) {
        tailRoutine = StartRoutine(this, FollowTarget(target));
        return;
    }
    tail->SetOwnPosition({place->OwnPosition().x, tail->OwnPosition().y});
    tail->SetSize(startTailSize);
}

Routine UITutorialInterface::FollowTarget(Ref<SceneObject> target) {
    // At first it all snaps into place.
    for (float time = 1000; target; time = Time::Delta()) {
        MoveTail(target, time);
        co_await NextFrame();
    }
    tail->GetObject()->SetActive(false);
}

void UITutorialInterface::MoveTail(const SceneObject* target, float time) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    auto parent = tail->GetObject()->GetParent()->GetComponent<RectangleNode>();
    float width = parent->Size().x;
    Vector3 point = camera->WorldToScreen(target->Position());
    float share = Maths::ClampToOne(10 * time);

    float x = parent->Frame().FromScreen({point.x, point.y}).x;
    if (position == TutorialPosition::Top || position == TutorialPosition::Bottom) {
        auto room = mainPanel->GetObject()->GetParent()->GetComponent<RectangleNode>();
        float wanted = Maths::Clamp(x, 0.0f, room->Size().x - mainPanel->Size().x);
        Vector2 panel = mainPanel->OwnPosition();
        mainPanel->SetOwnPosition({panel.x + (wanted - panel.x) * share, panel.y});
    }

    Vector2 now = tail->OwnPosition();
    float goal = Maths::Clamp(x, 0.0f, width);
    tail->SetOwnPosition({now.x + (goal - now.x) * Maths::ClampToOne(25 * time), now.y});

    // It shrinks away when the target is out of its reach.
    float fx = std::max(0.0f, 1.5f - std::abs(x / (width / 2) - 1));
    float fy = std::max(0.0f, 2 - std::abs(point.y / (View::Size().y / 2) - 1));
    float visible = Maths::ClampToOne(fx * fy);
    if (visible < 0.5f) visible = 0;
    tail->SetSize(tail->ownSize + (startTailSize * visible - tail->ownSize) * share);
}

// ---- Who speaks ----

void UITutorialInterface::ShowSpeaker(Object* mob) {
    auto* entity = dynamic_cast<EntityBase*>(mob);
    SceneObject* target = nullptr;
    const SceneObject* model = dynamic_cast<SceneObject*>(mob);
    if (entity) {
        if (!entity->ViewObject) entity->ViewObjectCreate();
        bool isCovered = std::ranges::any_of(Opened(), HasDarkBackdrop);
        if (!isCovered) target = entity->ViewGameObject();
        if (!target) model = entity->EntityData()->prefab;
    }
    AttachTail(target);
    ShowMob(model);
}

void UITutorialInterface::ShowMob(const SceneObject* model) {
    mobPanel->SetActive(model != nullptr);
    mobParent->Show(model);
}
