#include "game/Models/Board/Grifon.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/LoadedItem.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float fadeSeconds = 0.2f;
// Above the town, below the bubbles.
constexpr int flightLayer = 4;
constexpr int flightOrder = 10;

}  // namespace

void Grifon::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields("animator", animator)("wingAnimators", wingAnimators)("bag", bag)("shadows", shadows.pictures);
    fields("readyEffect", readyEffect)("loadedItemPrefab", loadedItemPrefab)("mainGroup", mainGroup);
}

void Grifon::OnWake() {
    // Before it is moved to the far end of its way.
    shadows.Remember();
    Vehicle::OnWake();
}

void Grifon::Start() {
    BoardVehicle::Start();
    if (owner) owner->OnQuestComplete.Add(this, &Grifon::OnQuestComplete);
}

// ---- At home ----

void Grifon::SetStayAnim() {
    bool gotRewards = HasPay();
    animator->CrossFade(gotRewards ? "stay_box" : "wait1", fadeSeconds);
    PlayWings(gotRewards ? "Flying" : "FlyingSlow");
    readyEffect->SetActive(gotRewards);
    StopRoutines(this, "StayWings");
    if (!gotRewards) StartRoutine(this, StayWings(), "StayWings");
}

void Grifon::PlayWings(const char* state) {
    for (const Ref<Animator>& wing : wingAnimators) wing->Play(state);
}

Routine Grifon::StayWings() {
    while (available) {
        bool isOpen = Random::Range(0, 2) == 0;
        PlayWings(isOpen ? "staticOpen" : "FlyingSlow");
        co_await NextFrame();
        co_await Seconds(isOpen || wingAnimators.empty() ? 2 : wingAnimators[0]->StateTimeLeft());
    }
}

// ---- Under way ----

Routine Grifon::StartPathPrepareRoutine(Nodes) {
    StopRoutines(this, "WingSound");
    if (!IsGoingBack) {
        StartRoutine(this, PlaySound("wings", 4, 4), "WingSound");
        animator->Play("go_box");
        co_await NextFrame();
        co_return;
    }
    Audio::Play("griffon");
    for (const Ref<Animator>& wing : wingAnimators) wing->CrossFade("Flying", fadeSeconds);
    animator->Play("take_order");
    co_await NextFrame();
    co_await Seconds(animator->StateTimeLeft());
    animator->CrossFade("go_bag", fadeSeconds);
    StartRoutine(this, PlaySound("wings", 0, 4), "WingSound");
}

void Grifon::PathBegin() {
    Vehicle::PathBegin();
    mainGroup->sortingLayer = flightLayer;
    mainGroup->sortingOrder = flightOrder;
}

void Grifon::PathDone() {
    bool isLeaving = IsGoingBack;
    mainGroup->sortingLayer = 0;
    mainGroup->sortingOrder = 0;
    if (isLeaving) {
        ClickerObjectBase::PlayPuff(GetObject()->Position());
        animator->Play("go_box");
    }
    Vehicle::PathDone();
    if (isLeaving) {
        ClickerObjectBase::PlayPuff(GetObject()->Position());
        return;
    }
    Audio::Play("griffon");
    SetStayAnim();
}

void Grifon::OnMove(SceneObject*, const Vector3&, const Vector3& to, const Quaternion&) {
    shadows.Follow(to.y);
    animator->Play(!IsGoingBack && HasPay() ? "go_box" : "go_bag");
}

// ---- Goods and rewards ----

void Grifon::OnQuestComplete(EntityBoard*, SharedQuest order) {
    StartRoutine(this, Load(order->tasks));
}

Routine Grifon::Load(std::vector<SharedTask> goods) {
    co_await Seconds(1);
    Audio::Play("whistle");
    auto picture = GetObject()->GetComponentInChildren<Billboard>();
    for (const SharedTask& task : goods) {
        SceneObject* marker = loadedItemPrefab->GetObject()->Copy();
        marker->SetParent(picture ? picture->GetObject() : GetObject(), Keep::Local);
        loadedItems.push_back(marker->GetComponent<LoadedItem>());
        if (task->Data()) loadedItems.back()->Init(task->Data()->icon);
        co_await Seconds(0.5);
    }
    for (const Ref<LoadedItem>& item : loadedItems) {
        if (item) Destroy(item->GetObject());
    }
    loadedItems.clear();
}

void Grifon::OnCollected(bool isCollected, const PlayerItems::EffectStack& rewards) {
    readyEffect->SetActive(false);
    if (isCollected) StartRoutine(this, GiveRewards(rewards));
}

Routine Grifon::GiveRewards(PlayerItems::EffectStack rewards) {
    animator->CrossFade("give_reward", fadeSeconds);
    co_await Seconds(2);
    owner->GetPlayer()->Items->EffectDelayExecute(rewards, bag);
    co_await Seconds(2);
    if (available) SetStayAnim();
}
