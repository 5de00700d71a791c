#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/motion/Tween.h"

// Takes an object's scale through several stages, evenly spaced over its time. Mirrored objects stay
// mirrored.
class TweenScaleMulti : public Tween {
public:
    // Factors of the base scale. None without stages.
    static TweenScaleMulti* Begin(SceneObject* object, float duration, const Vector3& baseScale,
                                  const std::vector<Vector3>& stages);

    Vector3 value() const;

protected:
    void OnUpdate(float factor, bool isFinished) override;
    void SetStages(const Vector3& baseScale, const std::vector<Vector3>& stages);

private:
    std::vector<Vector3> Stages;
};

// The same in a loop, until it is stopped and ends its round.
class TweenScaleDisney : public TweenScaleMulti {
public:
    static void Begin(SceneObject* object, float duration, const Vector3& baseScale,
                      const std::vector<Vector3>& stages);
    static void Stop(SceneObject* object);
};
