#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "game/Scripts/GUI/TweenScaleStages.h"

// Goes through its stages again and again, until it is stopped and ends its round. A TweenScaleMulti that
// plays meanwhile leaves it alone.
class TweenScaleDisney : public TweenScaleStages {
public:
    static void Begin(SceneObject* object, float duration, const Vector3& baseScale,
                      const std::vector<Vector3>& stages);
    static void Stop(SceneObject* object);
};
