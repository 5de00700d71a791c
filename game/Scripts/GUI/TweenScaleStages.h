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
    void OnUpdate(float factor) override;
    Vector3 WithSign(const Vector3& size) const;

    std::vector<Vector3> Stages;
};

template <class T>
T* TweenScaleStages::Begin(SceneObject* object, float duration, const Vector3& baseScale,
                           const std::vector<Vector3>& stages) {
    if (stages.empty()) return nullptr;
    T* tween = Tween::Begin<T>(object, duration);
    tween->Stages.clear();
    for (const Vector3& stage : stages) tween->Stages.push_back(Vector3::Scale(baseScale, stage));
    tween->FinishIfInstant();
    return tween;
}
