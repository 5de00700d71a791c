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
    fields("SpawnAnims", SpawnAnims)("IdleAnims", IdleAnims)("ClickAnims", ClickAnims);
    fields("animator", animator)("skeleton", skeleton);
}

void ClickerObjectAnimated::OnWake() {
    ClickerObject::OnWake();
    if (!animator && !skeleton) FindParts();
}

void ClickerObjectAnimated::FindParts() {
    animator = GetObject()->GetComponentInChildren<Animator>(true);
    skeleton = GetObject()->GetComponentInChildren<Skeleton>(true);
}

void ClickerObjectAnimated::Play(const std::string& animation) {
    if (animation.empty()) return;
    if (animator) {
        animator->Play(animation);
    } else if (skeleton) {
        skeleton->SetAnimation(animation);
    }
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
        Play(Extensions::GetRandom(IdleAnims));
    }
}

void ClickerObjectAnimated::OnInit() {
    ClickerObject::OnInit();
    Play(SpawnAnims);
}

void ClickerObjectAnimated::OnCollected() {
    SetIsClickable(false);
    StopRoutines(this);
    if (!animator && !skeleton) {
        ClickerObject::OnCollected();
        return;
    }
    Play(Extensions::GetRandom(ClickAnims));
    Extensions::CallTimeout(
        this, [this] { ClickerObject::OnCollected(); }, DestroyTimeout);
}

void ClickerObjectAnimated::Reset() {
    ClickerObject::Reset();
    FindParts();
}
