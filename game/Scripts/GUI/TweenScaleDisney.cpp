#include "game/Scripts/GUI/TweenScaleDisney.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

void TweenScaleDisney::Begin(SceneObject* object, float duration, const Vector3& baseScale,
                             const std::vector<Vector3>& stages) {
    auto* tween = TweenScaleStages::Begin<TweenScaleDisney>(object, duration, baseScale, stages);
    if (tween) tween->style = TweenStyle::Loop;
}

void TweenScaleDisney::Stop(SceneObject* object) {
    if (auto tween = object->GetComponent<TweenScaleDisney>()) tween->style = TweenStyle::Once;
}
