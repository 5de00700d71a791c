#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "game/Scripts/GUI/TweenScaleStages.h"

class TweenScaleMulti : public TweenScaleStages {
public:
    // The stages are factors of the base scale. None without stages.
    static TweenScaleMulti* Begin(SceneObject* object, float duration, const Vector3& baseScale,
                                  const std::vector<Vector3>& stages);
    // The object's own scale, also while it is still growing.
    static Vector3 FinalScale(const SceneObject* object);
};
