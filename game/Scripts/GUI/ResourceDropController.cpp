#include "game/Scripts/GUI/ResourceDropController.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/interface/Image.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "game/Scripts/GUI/DropText.h"
#include "sdk/Scripts/GUI/IDropTarget.h"

void ResourceDropController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("dropResourcePrefab", dropResourcePrefab)("dropTextPrefab", dropTextPrefab);
    fields("trajectoryCurve", trajectoryCurve);
}

void ResourceDropController::OnWake() {
    if (!current.TakeIfNone(this)) return;
    for (int i = 0; i < MAX_DROP_COUNT; ++i) AddNewToPool(false);
}

DropResource* ResourceDropController::AddNewToPool(bool setActive) {
    SceneObject* object = dropResourcePrefab->Copy();
    object->SetActive(setActive);
    object->SetParent(GetObject(), Keep::Local);
    return dropPool.emplace_back(object->GetComponent<DropResource>());
}

DropResource* ResourceDropController::GetDropFromPool() {
    for (const Ref<DropResource>& drop : dropPool) {
        if (drop->GetObject()->IsActive()) continue;
        drop->GetObject()->SetActive(true);
        return drop;
    }
    return AddNewToPool(true);
}

void ResourceDropController::ShowDropText(int dropCount, SceneObject* go) {
    DropText* text = DropText::Instantiate(dropTextPrefab);
    bool isWidget = go && go->GetComponent<RectangleNode>();
    text->GetObject()->SetParent(isWidget ? go->GetParent() : GetObject());
    text->Initialize("+" + std::to_string(dropCount), go);
}

Routine ResourceDropController::DelayedDrop(int dropCount, Ref<SceneObject> go, Vector3 endPosition,
                                            const Sprite* sprite, Ref<IDropTarget> targetSlider) {
    Vector3 place = go->Position();
    bool isWidget = go->GetComponent<RectangleNode>();
    float duration = float(dropCount) / DROP_SPEED;
    int released = 0;
    for (float progress = 0; progress <= 1;) {
        progress += Time::Delta() / duration;
        int due = int(Maths::ClampToOne(progress) * float(dropCount));
        for (; released < due; ++released) {
            DropResource* drop = GetDropFromPool();
            drop->image->sprite = sprite;
            drop->image->SetNativeSize();
            Vector3 start = isWidget ? place : Camera::Main()->WorldToScreen(place);
            StartRoutine(this, DropAnimation(drop, start, endPosition, targetSlider));
        }
        co_await EndOfFrame();
    }
}

Routine ResourceDropController::DropAnimation(Ref<DropResource> drop, Vector3 startPos, Vector3 targetPos,
                                              Ref<IDropTarget> dropTarget) {
    SceneObject* object = drop->GetObject();
    float swing = Random::Range(-POSITION_DISPERSION, POSITION_DISPERSION);
    float spin = Random::Range(-ROTATION_DISPERSION, ROTATION_DISPERSION);
    for (float progress = 0; progress <= 1;) {
        progress += Time::Delta() / DROP_ANIMATION_DURATION;
        float offset = trajectoryCurve.Evaluate(progress) * swing;
        object->SetPosition(Vector3::Lerp(startPos, targetPos, Maths::ClampToOne(progress)) +
                            Vector3(offset, offset, 0));
        object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler(0, 0, spin * Time::Delta()));
        co_await EndOfFrame();
    }
    object->SetActive(false);
    Animator* animator = dropTarget ? dropTarget->GetAnimator() : nullptr;
    if (animator) animator->SetTrigger(dropTarget->GetAnimatorDropTriggerName());
}
