#include "sdk/Scripts/Other/EntityCollectableAnimations.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scene.h"
#include "engine/view/Camera.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

namespace {

// Nothing else may let it be tapped meanwhile.
constexpr std::uint8_t workPriority = 255;
constexpr float leastSeconds = 3;
constexpr float secondsWithoutAnimator = 5;

void Wobble(SceneObject* view) {
    Vector3 low(0.95f, 0.95f, 0.95f), full = Vector3::One();
    TweenScaleMulti::Begin(view, 2, view->LocalScale(), {full, low, full, low, full, low, full, low, full});
}

}  // namespace

void EntityCollectableAnimations::ItemAnimation::Fields(FieldVisitor& fields) {
    fields("Data", Data)("Prefab", Prefab);
}

void EntityCollectableAnimations::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Animations", Animations);
}

void EntityCollectableAnimations::OnWake() {
    EntityCollectable::OnCollectAnimation.Add(this, &EntityCollectableAnimations::OnCollect);
}

std::optional<Routine> EntityCollectableAnimations::OnCollect(EntityCollectable* entityCollectable) {
    if (!entityCollectable) return std::nullopt;
    auto found = std::ranges::find_if(Animations, [&](const ItemAnimation& animation) {
        return animation.Prefab && animation.Data == entityCollectable->ItemRequired;
    });
    if (found == Animations.end()) return std::nullopt;
    return Show(entityCollectable, found->Prefab);
}

Routine EntityCollectableAnimations::Show(Ref<EntityCollectable> target, Ref<SceneObject> prefab) {
    Ref<SceneObject> effect = Scenes::Active()->Add(prefab->Copy());
    Vector3 ahead = GameCamera::CameraActive()->GetObject()->Rotation() * Vector3::Forward();
    effect->SetPosition(target->ViewObjectWorldPosition() - ahead * 0.25f);
    effect->SetActive(true);
    Ref<ComponentMapObjectData> map = target->GetData<ComponentMapObjectData>();
    if (map) map->IsClickableSet(this, false, workPriority);
    if (target->ViewObject) Wobble(target->ViewGameObject());
    if (auto animator = effect->GetComponentInChildren<Animator>()) {
        co_await NextFrame();
        float left = animator->StateTimeLeft();
        co_await Seconds(std::max(left, leastSeconds));
    } else {
        co_await Seconds(secondsWithoutAnimator);
    }
    if (map) map->IsClickableReset(this);
    TweenScaleMulti::Begin(effect, 0.4f, effect->LocalScale(), {Vector3::One(), {}});
    Destroy(effect, 0.45f);
}
