#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/motion/Tween.h"

// Takes an object's scale through several stages, evenly spaced over its time. Mirrored objects stay
// mirrored.
class TweenScaleStages : public Tween {
protected:
    template <class T>
    static T* Begin(SceneObject* object, float duration, const Vector3& baseScale,
                    const std::vector<Vector3>& stages);
    void OnUpdate(float factor, bool isFinished) override;
    Vector3 WithSign(const Vector3& size) const;

    std::vector<Vector3> Stages;
};

class TweenScaleMulti : public TweenScaleStages {
public:
    // The stages are factors of the base scale. None without stages.
    static TweenScaleMulti* Begin(SceneObject* object, float duration, const Vector3& baseScale,
                                  const std::vector<Vector3>& stages);
    // The object's own scale, also while it is still growing.
    static Vector3 FinalScale(const SceneObject* object);
};

// The same in a loop, until it is stopped and ends its round. A TweenScaleMulti that plays meanwhile leaves
// it alone.
class TweenScaleDisney : public TweenScaleStages {
public:
    static void Begin(SceneObject* object, float duration, const Vector3& baseScale,
                      const std::vector<Vector3>& stages);
    static void Stop(SceneObject* object);
};
