#include "game/Models/Caravan/Carriage.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Models/Caravan/Camelcade.h"
#include "game/Models/Port/BoatBubble.h"
#include "game/Scripts/Payment.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// From the end of its first tap to that of the second, in seconds.
constexpr double doubleTap = 0.7;

}  // namespace

void Carriage::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("animator", animator)("MyCollider", MyCollider)("readyEffect", readyEffect)("bubble", bubble);
}

void Carriage::OnWake() {
    camelcade = GetObject()->GetComponentInParent<Camelcade>();
}

void Carriage::Show(const char* state) {
    animator->CrossFade(state, 0.2f);
}

bool Carriage::IsOpen() const {
    return TargetRequest && !TargetRequest->IsComplete && !TargetRequest->IsUnfilled();
}

void Carriage::Init(const SharedRequest& request) {
    TargetRequest = request;
    bool isHome = camelcade->available;
    bool hasPay = isHome && camelcade->Owner->IsAllCompleted();
    readyEffect->SetActive(hasPay);
    if (!closed) {
        ClickerObjectBase::PlayPuff(GetObject()->Position(), "Puff");
        Clear();
    }
    if (hasPay) {
        Show("stay_money");
    } else if (isHome && request) {
        Show(request->IsComplete ? "stay_takes" : "stay_wait");
        if (IsOpen()) RefreshBubbleView();
    }
}

void Carriage::Load() {
    if (TargetRequest && TargetRequest->IsComplete) {
        Init(TargetRequest);
    } else {
        GetObject()->SetActive(true);
    }
}

void Carriage::Go(bool isSpeedUp) {
    if (MyCollider->IsEnabled()) return;
    Clear();
    readyEffect->SetActive(false);
    Show(isSpeedUp ? "run" : "go");
}

void Carriage::RefreshBubbleView() {
    bubble->Init(TargetRequest->Item, [this] { OnTap(); });
    closed = false;
}

void Carriage::Clear() {
    bubble->SetActive(false);
    closed = true;
}

void Carriage::PlayCollect() {
    Show("stay_give");
    collectedAt = Time::Now();
}

void Carriage::OnTap() {
    // Who taps twice for the pay hasn't seen what is asked for next.
    if (!Player::Active()->IsCurrent() || Time::Now() < collectedAt + doubleTap) return;
    if (IsOpen()) {
        CompleteRequest();
    } else {
        camelcade->Owner->TakeRewards();
    }
}

void Carriage::SetScale(float x, float y, float z) {
    GetObject()->SetLocalScale({x, y, z});
}

void Carriage::CompleteRequest() {
    Payment::PayFor(
        {TargetRequest->Item}, StatisticTag::QUEST,
        [this, own = Ref(this), request = TargetRequest] {
            // Whoever buys what is missing may do so twice.
            if (!own || request != TargetRequest || !IsOpen() || !camelcade->available) return false;
            request->IsComplete = true;
            Init(request);
            OnComplete(request);
            return true;
        },
        camelcade->GetObject());
}
