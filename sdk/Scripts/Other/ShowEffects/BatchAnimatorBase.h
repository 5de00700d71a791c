#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class SceneObject;

// Brings many objects into view when its owner says so. Until then they are hidden.
class BatchAnimatorBase : public Component {
public:
    // A handle of nothing when all are there at once.
    virtual RoutineHandle Show() = 0;
    virtual std::vector<Ref<SceneObject>> GetTargets() const { return {}; }
};
