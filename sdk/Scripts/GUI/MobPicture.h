#pragma once

#include <vector>

#include "engine/interface/ModelPicture.h"
#include "engine/scene/Routine.h"

class EntityData;

// Somebody of the town in a window, as large as the parent. Each model is copied once and then used again.
class MobPicture : public ModelPicture {
public:
    // None shows nobody. Where several people share a model, their row says who it is.
    void Show(const SceneObject* model, const EntityData* row = nullptr);

private:
    SceneObject* Add(const SceneObject* model, const EntityData* row);

    std::vector<Ref<SceneObject>> mobs;
    RoutineHandle animation;
};
