#include "engine/motion/MoveAlong.h"

#include "engine/base/Quaternion.h"
#include "engine/scene/SceneObject.h"

MoveAlong* MoveAlong::Begin(SceneObject* object, std::span<const Vector3> points, float seconds,
                            float lookAhead, PathMotion::Shape shape) {
    auto* tween = Tween::Begin<MoveAlong>(object, seconds);
    tween->path = PathMotion(points, shape);
    tween->hasPath = true;
    tween->lookAhead = lookAhead;
    return tween;
}

void MoveAlong::Stop(SceneObject* object) {
    if (auto tween = object->GetComponent<MoveAlong>()) tween->SetEnabled(false);
}

void MoveAlong::OnUpdate(float factor) {
    if (!hasPath) return;
    GetObject()->SetPosition(path.PointAtEvenSpeed(factor));
    if (lookAhead <= 0 || duration <= 0) return;
    Vector3 direction = path.DirectionAt(factor, lookAhead / duration);
    if (direction != Vector3::Zero()) GetObject()->SetRotation(Quaternion::Facing(direction));
}
