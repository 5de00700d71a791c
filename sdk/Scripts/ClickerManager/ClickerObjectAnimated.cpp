#include "sdk/Scripts/ClickerManager/ClickerObjectAnimated.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ClickerObjectAnimated::Fields(FieldVisitor& fields) {
    ClickerObject::Fields(fields);
    fields("AnimationChangeTimer", AnimationChangeTimer)("DestroyTimeout", DestroyTimeout);
    fields("SpawnAnims", SpawnAnims)("IdleAnims", IdleAnims)("ClickAnims", ClickAnims)("animator", animator);
}

void ClickerObjectAnimated::OnWake() {
    ClickerObject::OnWake();
    if (!animator) FindParts();
}

void ClickerObjectAnimated::FindParts() {
    animator = GetObject()->GetComponentInChildren<Animator>(true);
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
        if (animator) animator->Play(Extensions::GetRandom(IdleAnims));
    }
}

void ClickerObjectAnimated::OnInit() {
    ClickerObject::OnInit();
    if (animator && !SpawnAnims.empty()) animator->Play(SpawnAnims);
}

void ClickerObjectAnimated::OnCollected() {
    SetIsClickable(false);
    StopRoutines(this);
    if (!animator) {
        ClickerObject::OnCollected();
        return;
    }
    if (!ClickAnims.empty()) animator->Play(Extensions::GetRandom(ClickAnims));
    Extensions::CallTimeout(
        this, [this] { ClickerObject::OnCollected(); }, DestroyTimeout);
}

void ClickerObjectAnimated::Reset() {
    ClickerObject::Reset();
    FindParts();
}
