#include "sdk/Scripts/Bubbles/BubbleDialog.h"

#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "engine/interface/GraphicRaycaster.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"
#include "sdk/Scripts/User/Player.h"

// ---- Who speaks ----

EntityBase* BubbleDialog::GetTarget(EntityBase* target, const SceneObject* speaker) {
    auto isSpeaker = [speaker](EntityBase* entity) { return entity->EntityData()->prefab == speaker; };
    if (!speaker || (target && isSpeaker(target))) return target;
    return Player::Active()->Entities->GetEntity(isSpeaker);
}

BubbleDialog* BubbleDialog::Show(EntityBase* target, ITutorialStageController* owner, const std::string& text,
                                 bool closeOnAnyClick, bool showButton, Action onNext) {
    if (!target) return nullptr;
    if (!target->ViewObject) target->ViewObjectCreate();
    SceneObject* node = target->BubbleNode();
    // Nobody sees who is hidden.
    if (!node || !node->IsActiveInScene()) return nullptr;
    Ref<BubbleGroup> group = Bubbles::Get(node, "dlg");
    Ref<BubbleDialog> dialog;
    // One that is covered or about to go would be heard by nobody.
    if (group && group->IsRunning() && !group->bubbles.empty()) {
        dialog = dynamic_cast<BubbleDialog*>(group->bubbles[0].Get());
    }
    if (!dialog || dialog->isOver) {
        dialog = Bubbles::MakeBubble<BubbleDialog>(UITutorialInterface::DialogBubblePrefab());
        if (!dialog) return nullptr;
        Bubbles::ShowCustom(node, "dlg", {dialog});
    }
    dialog->Init(owner, text, closeOnAnyClick, showButton, std::move(onNext));
    auto camera = GameCamera::instance();
    if (camera && dialog && dialog->CameraTarget && !Map::IsDragging()) camera->Follow(dialog->CameraTarget);
    return dialog;
}

void BubbleDialog::Hide(ITutorialStageController* owner) {
    std::vector<Ref<BubbleDialog>> opened = Opened;
    for (std::size_t i = opened.size(); i-- > 0;) {
        if (opened[i]) opened[i]->CloseOf(owner);
    }
}

// ---- One sentence ----

void BubbleDialog::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("Text", Text)("Anims", Anims)("NextButton", NextButton)("Raycaster", Raycaster);
    fields("CameraTarget", CameraTarget)("MoveableBubble", MoveableBubble);
    fields.Method("AnimatorFinish", this, &BubbleDialog::AnimatorFinish);
}

void BubbleDialog::OnWake() {
    NextButton->onClick.Add(this, &BubbleDialog::Close);
}

void BubbleDialog::OnEnabled() {
    Opened.emplace_back(this);
    Anims->Play("Show");
}

void BubbleDialog::OnDisabled() {
    SetOwner(nullptr);
    ListenToTaps(false);
    std::erase(Opened, this);
    // A sentence that was covered doesn't come back.
    isOver = true;
    if (Owner) Destroy(Owner->GetObject());
    if (Action action = std::exchange(onNext, {})) action();
}

void BubbleDialog::Init(ITutorialStageController* newOwner, const std::string& text, bool closeOnAnyClick,
                        bool showButton, Action newOnNext) {
    SetOwner(newOwner);
    if (isClosing) Anims->Play("Show");
    isClosing = false;
    NextButton->GetObject()->SetActive(showButton);
    Raycaster->SetEnabled(showButton);
    ListenToTaps(closeOnAnyClick);
    Text->text = text;
    SetPosition(GetDesiredPos());
    // The sentence before is over. What follows it may speak through this bubble again.
    if (Action before = std::exchange(onNext, std::move(newOnNext))) before();
}

void BubbleDialog::SetOwner(ITutorialStageController* controller) {
    if (owner) owner->OnStopEvent.Remove(this, &BubbleDialog::OnOwnerStop);
    owner = controller;
    if (owner) owner->OnStopEvent.Add(this, &BubbleDialog::OnOwnerStop);
}

void BubbleDialog::ListenToTaps(bool isWanted) {
    GameCamera::OnClick.Remove(this, &BubbleDialog::CloseOnAnyClick);
    if (isWanted) GameCamera::OnClick.Add(this, &BubbleDialog::CloseOnAnyClick);
}

void BubbleDialog::OnOwnerStop(ITutorialStageController* controller) {
    if (TutorialStage::IsStopped(controller)) CloseOf(controller);
}

void BubbleDialog::CloseOf(ITutorialStageController* controller) {
    if (controller == owner) Close();
}

void BubbleDialog::Close() {
    if (isClosing) return;
    if (CameraTarget && Extensions::Contains(GameCamera::CurrentZoomTargets(), CameraTarget)) {
        GameCamera::instance()->StopFollow();
    }
    isClosing = true;
    Anims->Play("Hide");
    // The next sentence may use this very bubble, so nothing may follow here.
    if (Action action = std::exchange(onNext, {})) action();
}

void BubbleDialog::AnimatorFinish() {
    isOver = true;
    Bubbles::Hide(Owner, 0.01f);
}

// ---- Staying on the screen ----

void BubbleDialog::Update() {
    Vector2 screen = View::Size();
    float deadZone = screen.x * 0.1f / screen.y + 0.15f;
    float desired = GetDesiredPos();
    float distance = std::abs(desired - currentPos) - deadZone;
    if (distance <= 0) return;
    float speed = std::min(std::sqrt(distance), 1.0f);
    SetPosition(currentPos + (desired - currentPos) * std::min(speed * 10 * Time::Delta(), 1.0f));
}

float BubbleDialog::GetDesiredPos() const {
    const Camera* camera = Camera::Main();
    if (!camera) return 0;
    float screen = View::Size().x;
    float width = MoveableBubble->Size().x * MoveableBubble->Frame().right.Length();
    // One that fills the screen stays in the middle.
    if (width >= screen) return 0;
    return (camera->WorldToScreen(GetObject()->Position()).x - screen / 2) / (screen - width) * 2;
}

void BubbleDialog::SetPosition(float position) {
    currentPos = Maths::Clamp(position, -0.5f, 0.5f);
    auto parent = MoveableBubble->GetObject()->GetParent()->GetComponent<RectangleNode>();
    float x = (-0.5f - currentPos) * parent->Size().x;
    MoveableBubble->SetOwnPosition({x, MoveableBubble->OwnPosition().y});
}
