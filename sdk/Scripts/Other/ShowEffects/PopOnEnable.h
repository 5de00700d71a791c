#pragma once

#include <vector>

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

class FieldVisitor;
class SceneObject;
class TweenScaleMulti;

// Its object pops into view whenever it appears.
class PopOnEnable : public Component {
public:
    // Width and height, as factors.
    using Sizes = std::vector<Vector2>;
    static const Sizes popSizes;
    static constexpr float popTime = 0.3f;

    // Its own object when none is given.
    Ref<SceneObject> TransformTarget;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    // Of a picture that faces the camera only that is scaled, and never its depth. None without a target.
    static TweenScaleMulti* DoScaling(SceneObject* target, float time, const Sizes& sizes);
};
