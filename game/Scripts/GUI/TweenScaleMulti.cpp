#include "game/Scripts/GUI/TweenScaleMulti.h"

#include "engine/scene/SceneObject.h"

TweenScaleMulti* TweenScaleMulti::Begin(SceneObject* object, float duration, const Vector3& baseScale,
                                        const std::vector<Vector3>& stages) {
    return TweenScaleStages::Begin<TweenScaleMulti>(object, duration, baseScale, stages);
}

Vector3 TweenScaleMulti::FinalScale(const SceneObject* object) {
    auto tween = object->GetComponent<TweenScaleMulti>();
    return tween && tween->IsRunning() ? tween->WithSign(tween->Stages.back()) : object->LocalScale();
}
