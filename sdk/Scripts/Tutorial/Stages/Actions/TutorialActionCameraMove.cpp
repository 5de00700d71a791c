#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraMove.h"

#include "engine/base/Fields.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialActionCameraMove::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Zoom", Zoom)("Follow", Follow)("ShowAll", ShowAll);
}

void TutorialActionCameraMove::Begin() {
    EntityList targets = LivingTargets();
    SceneObject* object = Extensions::First(LivingUITargets());
    // What lies on the screen is in sight.
    if (targets.empty() && (!object || object->GetComponent<RectangleNode>())) return Complete();
    if (targets.empty()) {
        ShowObject(object);
    } else {
        ShowEntities(targets);
    }
    GameCamera::instance()->Zoom(Zoom);
    Complete();
}

void TutorialActionCameraMove::ShowObject(SceneObject* object) {
    if (Follow) {
        GameCamera::instance()->Follow(object);
    } else {
        GameCamera::instance()->Show(object->Position());
    }
}

void TutorialActionCameraMove::ShowEntities(EntityList targets) {
    Ref<GameCamera> camera = GameCamera::instance();
    if (Follow) return camera->Follow(targets[0]->ViewGameObject());
    if (!ShowAll) targets.resize(1);
    Vector3 sum;
    for (const Ref<EntityBase>& target : targets) {
        auto data = target->GetData<ComponentMapObjectData>();
        sum += target->ViewObjectWorldPosition();
        if (data && data->mapObject) sum += camera->GetCenterOffset(data->mapObject);
    }
    camera->Show(sum / float(targets.size()));
}
