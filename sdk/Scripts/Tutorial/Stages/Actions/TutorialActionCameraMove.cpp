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
    Ref<GameCamera> camera = GameCamera::instance();
    Ref<SceneObject> first = targets.empty() ? Ref(object) : Ref(targets[0]->ViewGameObject());
    if (!GameCamera::IsLed()) {
        StartRoutine(this, WaitUntilSeen(first));
        return;
    }
    auto* scene = dynamic_cast<Object*>(Root());
    if (!ShowAll && first && camera->BorrowUnlessSeen(first, scene)) return Complete();
    camera->BorrowView(scene);
    if (targets.empty()) {
        ShowObject(object);
    } else {
        ShowEntities(targets);
    }
    // From no nearer than the player likes to look.
    camera->Zoom(std::max(camera->ZoomGoal(), camera->GetZoomValue(Zoom)));
    Complete();
}

void TutorialActionCameraMove::End() {
    StopRoutines(this);
}

// An arrow that he has asked for comes first.
Routine TutorialActionCameraMove::WaitUntilSeen(Ref<SceneObject> object) {
    Ref<GameCamera> camera = GameCamera::instance();
    while (object && !(camera->HandRests() && camera->IsWellSeen(object->Position()))) co_await NextFrame();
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
