#include "sdk/Scripts/ClickerManager/ClickerObjectAnimal.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Units/Unit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

void ClickerObjectAnimal::Fields(FieldVisitor& fields) {
    ClickerObject::Fields(fields);
    fields("AnimationName", AnimationName)("animal", animal);
}

void ClickerObjectAnimal::OnWake() {
    ClickerObject::OnWake();
    if (!animal) animal = GetObject()->GetComponentInChildren<Unit>(true);
    SceneObject* model = animal ? animal->GetObject() : GetObject();
    animator = model->GetComponentInChildren<Animator>(true);
    skeleton = model->GetComponentInChildren<Skeleton>(true);
}

void ClickerObjectAnimal::OnInit() {
    ClickerObject::OnInit();
    if (animator) {
        animator->SetBool("IsHungry", false);
        animator->SetBool("MoveAlways", true);
    }
    if (!animal) return;
    if (animal->appearanceNode) animal->appearance = animal->appearanceNode->GetComponent<UnitAppearance>();
    animal->MoveAroundGlobal(SpawnArea.center, Extensions::xz(SpawnArea.Size()));
}

void ClickerObjectAnimal::OnCollected() {
    SetIsClickable(false);
    if (animal) {
        animal->StopWalking();
        StopRoutines(animal);
    }
    if (animator) {
        animator->SetBool("MoveAlways", false);
        animator->ResetTrigger("Move");
        animator->Play(AnimationName);
    } else if (skeleton) {
        skeleton->SetAnimation(AnimationName);
    } else {
        ClickerObject::OnCollected();
        return;
    }
    Extensions::CallTimeout(
        this, [this] { ClickerObject::OnCollected(); }, 1);
}
