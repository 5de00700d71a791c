#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/DropResource.h"

class IDropTarget;
class SceneObject;
class Sprite;

// Lets pictures fly over the interface to a target, swinging sideways.
class ResourceDropController : public Component {
public:
    static constexpr int MAX_DROP_COUNT = 50;
    // Pictures that leave in a second.
    static constexpr float DROP_SPEED = 25;
    static constexpr float POSITION_DISPERSION = 50;
    static constexpr float ROTATION_DISPERSION = 720;
    static constexpr float DROP_ANIMATION_DURATION = 1.5f;

    // Objects with a DropResource and a DropText.
    Ref<SceneObject> dropResourcePrefab;
    Ref<SceneObject> dropTextPrefab;
    // How far a picture swings on its way from 0 to 1.
    AnimationCurve trajectoryCurve;

    static Ref<ResourceDropController> Instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    DropResource* AddNewToPool(bool setActive);
    DropResource* GetDropFromPool();
    void ShowDropText(int dropCount, SceneObject* go);
    Routine DelayedDrop(int dropCount, Ref<SceneObject> go, Vector3 endPosition, const Sprite* sprite,
                        Ref<IDropTarget> targetSlider);
    Routine DropAnimation(Ref<DropResource> drop, Vector3 startPos, Vector3 targetPos,
                          Ref<IDropTarget> dropTarget);

private:
    inline static ::Instance<ResourceDropController> current;
    std::vector<Ref<DropResource>> dropPool;
};
