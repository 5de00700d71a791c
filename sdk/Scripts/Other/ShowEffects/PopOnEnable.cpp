#include "sdk/Scripts/Other/ShowEffects/PopOnEnable.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Drawing/Billboard.h"

const PopOnEnable::Sizes PopOnEnable::popSizes{{0.2f, 0.2f}, {1.1f, 0.8f}, {0.95f, 1.1f}, {1, 1}};

void PopOnEnable::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TransformTarget", TransformTarget);
}

void PopOnEnable::OnWake() {
    if (!TransformTarget) TransformTarget = GetObject();
}

void PopOnEnable::OnEnabled() {
    DoScaling(TransformTarget, popTime, popSizes);
}

TweenScaleMulti* PopOnEnable::DoScaling(SceneObject* target, float time, const Sizes& sizes) {
    if (!target) return nullptr;
    auto billboard = target->GetComponentInChildren<Billboard>();
    std::vector<Vector3> stages;
    for (const Vector2& size : sizes) stages.push_back({size.x, size.y, billboard ? 1 : size.x});
    if (!billboard) return TweenScaleMulti::Begin(target, time, Vector3::One(), stages);
    SceneObject* picture = billboard->GetObject();
    Vector3 scale = picture->LocalScale();
    return TweenScaleMulti::Begin(picture, time, {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)},
                                  stages);
}
