#pragma once

#include <vector>

#include "engine/interface/ModelPicture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

// Somebody of the town in a window, as large as the parent. Each model is copied once and then used again.
class MobPicture : public ModelPicture {
public:
    // None shows nobody.
    void Show(const SceneObject* model);

private:
    SceneObject* Add(const SceneObject* model);

    std::vector<Ref<SceneObject>> mobs;
    RoutineHandle animation;
};
