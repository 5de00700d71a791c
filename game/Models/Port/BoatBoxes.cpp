#include "game/Models/Port/BoatBoxes.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Models/Port/BoatBubble.h"
#include "game/Models/Port/FlyingShip.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/User/Player.h"

void BoatBoxes::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("bubble", bubble)("rewardImage", rewardImage)("MyAnimator", MyAnimator);
    fields.Method("OnLoad", this, &BoatBoxes::OnLoad);
    fields.Method("OnShown", this, &BoatBoxes::OnShown);
    fields.Method("OnHidden", this, &BoatBoxes::OnHidden);
}

bool BoatBoxes::IsShipHome() const {
    return FlyingShip::instance() && FlyingShip::instance()->available;
}

void BoatBoxes::Init(const SharedRequest& request) {
    if (!request || !IsShipHome()) return Hide();
    TargetRequest = request;
    MyAnimator->SetBool("IsLoaded", request->IsComplete);
    MyAnimator->SetBool("GotReward", !Owner->IsCollected && Owner->IsAllCompleted());
    bubble->SetActive(!request->IsComplete);
    rewardImage->GetObject()->SetActive(request->IsComplete);
    if (request->IsComplete) {
        SharedItem shown =
            request->ShownReward([](ItemCategory category) { return category == ItemCategory::Tool; });
        rewardImage->sprite = shown ? shown->Data()->icon : nullptr;
    } else {
        bubble->Init(request->Item, [this] { OnTap(); });
    }
}

void BoatBoxes::Load() {
    bool isShown = TargetRequest && Owner->IsAvailible();
    MyAnimator->SetBool("IsVisible", isShown);
    if (isShown) Init(TargetRequest);
}

void BoatBoxes::Hide() {
    MyAnimator->SetBool("IsVisible", false);
}

void BoatBoxes::OnTap() {
    if (!Player::Active()->IsCurrent() || !TargetRequest || !IsShipHome()) return;
    if (TargetRequest->IsComplete) {
        Owner->Map->OnObjectSelect();
    } else {
        Pay();
    }
}

void BoatBoxes::Pay() {
    Payment::PayFor(
        {TargetRequest->Item}, StatisticTag::RECIPE,
        [this, own = Ref(this), request = TargetRequest] {
            // Whoever buys what is missing may do so twice.
            if (!own || request != TargetRequest || request->IsComplete || !IsShipHome()) return false;
            request->IsComplete = true;
            Audio::Play("BoxPut");
            Init(request);
            OnComplete(request);
            return true;
        },
        Owner->ViewGameObject());
}

void BoatBoxes::OnLoad() {
    if (TargetRequest) Init(TargetRequest);
}

void BoatBoxes::OnHidden() {
    bubble->SetActive(false);
}
