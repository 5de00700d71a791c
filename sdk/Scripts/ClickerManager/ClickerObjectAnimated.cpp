#include "sdk/Scripts/ClickerManager/ClickerObjectAnimated.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ClickerObjectAnimated::Fields(FieldVisitor& fields) {
    ClickerObject::Fields(fields);
    fields("AnimationChangeTimer", AnimationChangeTimer)("DestroyTimeout", DestroyTimeout);
    fields("SpawnAnims", SpawnAnims)("IdleAnims", IdleAnims)("ClickAnims", ClickAnims)("animator", animator);
    fields("skeleton", skeleton);
}

void ClickerObjectAnimated::OnWake() {
    ClickerObject::OnWake();
    if (!animator && !skeleton) FindParts();
}

void ClickerObjectAnimated::FindParts() {
    animator = GetObject()->GetComponentInChildren<Animator>(true);
    skeleton = GetObject()->GetComponentInChildren<Skeleton>(true);
}

void ClickerObjectAnimated::OnEnabled() {
    ClickerObject::OnEnabled();
    if (!IdleAnims.empty()) StartRoutine(this, Idle());
}

void ClickerObjectAnimated::OnDisabled() {
    ClickerObject::OnDisabled();
    StopRoutines(this);
}

Routine ClickerObjectAnimated::Idle() {
    co_await EndOfFrame();
    while (true) {
        co_await Seconds(Random::Range(AnimationChangeTimer.Left, AnimationChangeTimer.Right));
        if (animator) animator->Play(Extensions::GetRandom(IdleAnims), -1, 0);
        if (skeleton) skeleton->SetAnimation(Extensions::GetRandom(IdleAnims));
    }
}

void ClickerObjectAnimated::OnInit() {
    ClickerObject::OnInit();
    if (SpawnAnims.empty()) return;
    if (animator) animator->Play(SpawnAnims);
    if (skeleton) skeleton->SetAnimation(SpawnAnims);
}

void ClickerObjectAnimated::OnCollected() {
    SetIsClickable(false);
    StopRoutines(this);
    if (!animator && !skeleton) {
        ClickerObject::OnCollected();
        return;
    }
    if (!ClickAnims.empty()) {
        std::string name = Extensions::GetRandom(ClickAnims);
        if (animator) {
            animator->Play(name);
        } else {
            skeleton->SetAnimation(name);
        }
    }
    Extensions::CallTimeout(
        this, [this] { ClickerObject::OnCollected(); }, DestroyTimeout);
}

void ClickerObjectAnimated::Reset() {
    ClickerObject::Reset();
    FindParts();
}
