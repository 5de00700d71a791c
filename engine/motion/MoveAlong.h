#pragma once

#include <span>

#include "engine/motion/PathMotion.h"
#include "engine/motion/Tween.h"

// Moves its object along a line through points in the world. Listen to onFinished for the arrival, set
// `method` for a gentle start or end.
class MoveAlong : public Tween {
public:
    // At an even speed. With `lookAhead` above 0 the object faces the place where it will be so many seconds
    // later.
    static MoveAlong* Begin(SceneObject* object, std::span<const Vector3> points, float seconds,
                            float lookAhead = 0, PathMotion::Shape shape = PathMotion::Shape::Smooth);
    // The object stays where it is, and nobody is told.
    static void Stop(SceneObject* object);

protected:
    void OnUpdate(float factor) override;

private:
    PathMotion path;
    bool hasPath = false;
    float lookAhead = 0;
};
