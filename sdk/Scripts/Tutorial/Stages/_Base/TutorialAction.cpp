#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GraphicRaycasterEx.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void TutorialAction::PlaceOnMap(EntityBase* entity, const Vector3& position) {
    entity->SetViewObjectWorldPosition(position);
    auto data = entity->GetData<ComponentMapObjectData>();
    if (data && data->mapObject) data->mapObject->ApplyToMap();
}

void TutorialAction::UIBlock(SceneObject* allowed) {
    UIBlockException = allowed;
    if (!std::exchange(isBlocked, true)) GraphicRaycasterEx::OnRaycast.Add(this, &TutorialAction::UIBlocker);
}

void TutorialAction::UIUnblock() {
    if (std::exchange(isBlocked, false))
        GraphicRaycasterEx::OnRaycast.Remove(this, &TutorialAction::UIBlocker);
}

void TutorialAction::UIBlocker(std::vector<RaycastResult>& results, const PointerEvent&) {
    std::erase_if(results, [this](const RaycastResult& result) {
        return !UIBlockException || result.object != UIBlockException;
    });
}

Animator* TutorialAction::FindAnimator(SceneObject* object) {
    Ref<Animator> animator = object->GetComponentInChildren<Animator>();
    if (!animator) Log::Warning("Object " + object->name + " has no animator");
    return animator;
}
