#include "game/christmas/Sleds.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Units/UnitAppearance2D.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float fadeSeconds = 0.2f;
constexpr float fastSpeed = 0.6f;

}  // namespace

void Sleds::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields("Anim", Anim)("Shadows", Shadows.pictures)("Reindeers", Reindeers)("RewardEffect", RewardEffect);
}

void Sleds::OnWake() {
    Vehicle::OnWake();
    available = true;
    if (collider) collider->SetEnabled(true);
    if (path) GetObject()->SetPosition((*path)[path->count() - 1]);
    Shadows.Remember();
}

void Sleds::Start() {
    BoardVehicle::Start();
    SetStayAnim();
}

// ---- At home ----

void Sleds::SetStayAnim() {
    Audio::Stop(bells);
    bool gotRewards = HasPay();
    Anim->CrossFade(gotRewards ? "stay_produkt" : "stay", fadeSeconds);
    gotRewards ? RewardEffect->Play() : RewardEffect->Stop();
    for (const Ref<UnitAppearance2D>& reindeer : Reindeers) {
        reindeer->IsMoving = false;
        reindeer->StartRandomUpdater();
        const auto& idling = reindeer->IdleAnimationStates();
        if (!reindeer->IsAnimatorReady() || idling.empty()) continue;
        reindeer->Animator->speed = Random::Range(0.97f, 1.03f);
        reindeer->Animator->CrossFade(Extensions::GetRandom(idling).AnimationName.Hash(), fadeSeconds, 0,
                                      Random::Value());
    }
}

void Sleds::OnCollected(bool isCollected, const PlayerItems::EffectStack& rewards) {
    if (!isCollected) return;
    RewardEffect->Stop();
    StartRoutine(this, PlayCollectRoutine(rewards));
}

Routine Sleds::PlayCollectRoutine(PlayerItems::EffectStack rewards) {
    Anim->CrossFade("stay_give", fadeSeconds);
    co_await Seconds(0.3);
    owner->GetPlayer()->Items->EffectDelayExecute(rewards, GetObject());
}

// ---- Under way ----

void Sleds::PlayReindeers(const char* state) {
    for (const Ref<UnitAppearance2D>& reindeer : Reindeers) {
        if (reindeer->IsAnimatorReady())
            reindeer->Animator->CrossFade(state, fadeSeconds, 0, Random::Value());
    }
}

void Sleds::PathBegin() {
    speedSaved = 0;
    isFast = false;
    Vehicle::PathBegin();
}

Routine Sleds::StartPathPrepareRoutine(Nodes) {
    if (!IsGoingBack) {
        Anim->Play("run_back");
        for (const Ref<UnitAppearance2D>& reindeer : Reindeers) reindeer->TriggerState("go_2");
        co_await NextFrame();
        co_return;
    }
    Anim->Play("stay_takes");
    co_await NextFrame();
    co_await Seconds(Anim->StateTimeLeft());
    bells = Audio::Play("sleds");
    Anim->CrossFade("go", fadeSeconds);
    PlayReindeers("go");
}

void Sleds::OnMove(SceneObject*, const Vector3& from, const Vector3& to, const Quaternion&) {
    Shadows.Follow(to.y);
    Vector3 step(to.x - from.x, 0, to.z - from.z);
    float pace = Time::Delta() > 0 ? step.SquaredLength() / Time::Delta() : 0;
    speedSaved += (pace - speedSaved) * 0.05f;
    bool wasFast = std::exchange(isFast, speedSaved > fastSpeed);
    const char* gait = IsGoingBack ? (isFast ? "run" : "go") : (isFast ? "run_back" : "go_back");
    Anim->CrossFade(gait, fadeSeconds);
    for (const Ref<UnitAppearance2D>& reindeer : Reindeers) {
        if (reindeer->IsAnimatorReady()) reindeer->Animator->speed = std::clamp(pace * 5 + 0.6f, 0.6f, 1.0f);
    }
    if (isFast != wasFast) PlayReindeers(isFast ? "go_2" : "go");
}

void Sleds::PathDone() {
    if (!IsGoingBack) {
        SetStayAnim();
        return Vehicle::PathDone();
    }
    Audio::Stop(bells);
    ClickerObjectBase::PlayPuff(GetObject()->Position());
    Anim->Play("run_back");
    Vehicle::PathDone();
    ClickerObjectBase::PlayPuff(GetObject()->Position());
}
