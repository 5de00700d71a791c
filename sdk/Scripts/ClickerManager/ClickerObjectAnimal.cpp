#include "sdk/Scripts/ClickerManager/ClickerObjectAnimal.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ClickerObjectAnimal::Fields(FieldVisitor& fields) {
    ClickerObject::Fields(fields);
    fields("AnimationName", AnimationName);
}

void ClickerObjectAnimal::OnWake() {
    ClickerObject::OnWake();
    Pending("Unit::MoveAroundGlobal");
    animator = GetObject()->GetComponentInChildren<Animator>(true);
}

void ClickerObjectAnimal::OnInit() {
    ClickerObject::OnInit();
    if (!animator) return;
    animator->SetBool("IsHungry", false);
    animator->SetBool("MoveAlways", true);
}

void ClickerObjectAnimal::OnCollected() {
    SetIsClickable(false);
    if (!animator) {
        ClickerObject::OnCollected();
        return;
    }
    animator->SetBool("MoveAlways", false);
    animator->ResetTrigger("Move");
    animator->Play(AnimationName);
    Extensions::CallTimeout(
        this, [this] { ClickerObject::OnCollected(); }, 1);
}
