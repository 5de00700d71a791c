#include "game/Scripts/GUI/TweenScaleStages.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

void TweenScaleStages::OnUpdate(float factor) {
    if (Stages.empty()) return;
    std::size_t last = Stages.size() - 1;
    float position = Maths::ClampToOne(factor) * float(last);
    auto stage = std::size_t(position);
    Vector3 scale = Vector3::Lerp(Stages[stage], Stages[std::min(stage + 1, last)], position - float(stage));
    GetObject()->SetLocalScale(WithSign(scale));
}

// The object's sign, which also a scale of 0 keeps.
Vector3 TweenScaleStages::WithSign(const Vector3& size) const {
    Vector3 now = GetObject()->LocalScale();
    return {std::copysign(size.x, now.x), std::copysign(size.y, now.y), std::copysign(size.z, now.z)};
}
