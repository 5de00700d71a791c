#include "sdk/Scripts/Other/AnimatorResetter.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Drawing/AnimatableSortingOrder.h"

AnimatorResetter::TransformState::TransformState(const SceneObject& object)
    : Position(object.LocalPosition()),
      Scale(object.LocalScale()),
      Rotation(object.LocalRotation()),
      Enabled(object.IsActive()) {
    if (auto renderer = object.GetComponent<SpriteRenderer>()) UsedSprite = renderer->sprite;
    if (auto order = object.GetComponent<AnimatableSortingOrder>()) Order = order->sortingLayer;
    for (const Ref<SceneObject>& child : object.Children()) Substates.emplace_back(*child);
}

void AnimatorResetter::TransformState::Restore(SceneObject& object, bool isRoot) const {
    if (!isRoot) {
        object.SetLocalPosition(Position);
        object.SetLocalScale(Scale);
        object.SetLocalRotation(Rotation);
        object.SetActive(Enabled);
        auto renderer = object.GetComponent<SpriteRenderer>();
        if (renderer && UsedSprite) renderer->sprite = *UsedSprite;
        auto order = object.GetComponent<AnimatableSortingOrder>();
        if (order && Order) order->sortingLayer = *Order;
    }
    // Some may have come or gone.
    std::size_t count = std::min(Substates.size(), object.Children().size());
    for (std::size_t i = 0; i < count; ++i) Substates[i].Restore(*object.Children()[i], false);
}

void AnimatorResetter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Animator", Animator);
}

void AnimatorResetter::OnEnabled() {
    if (!Animator) Animator = GetObject()->GetComponentInChildren<::Animator>(true);
    if (!cache) cache = std::make_unique<TransformState>(*GetObject());
}

void AnimatorResetter::OnDisabled() {
    cache->Restore(*GetObject(), true);
    if (Animator) {
        Animator->Rebind();
    } else {
        Log::Error("Object " + DisplayName() + " does not have an Animator inside");
    }
}
