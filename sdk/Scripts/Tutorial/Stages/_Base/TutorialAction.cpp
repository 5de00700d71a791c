#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void TutorialAction::PlaceOnMap(EntityBase* entity, const Vector3& position) {
    entity->SetViewObjectWorldPosition(position);
    auto data = entity->GetData<ComponentMapObjectData>();
    if (data && data->mapObject) data->mapObject->ApplyToMap();
}

Animator* TutorialAction::FindAnimator(SceneObject* object) {
    Ref<Animator> animator = object->GetComponentInChildren<Animator>();
    if (!animator) Log::Warning("Object " + object->name + " has no animator");
    return animator;
}
