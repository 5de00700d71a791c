#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDestroy.h"

#include "engine/base/Fields.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionDestroy::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("FirstTargetOnly", FirstTargetOnly)("UseAnimation", UseAnimation)(
        "WaitForAnimation", WaitForAnimation)("UsePuffEffect", UsePuffEffect);
}

void TutorialActionDestroy::Begin() {
    Victims victims = Choose();
    if (!UseAnimation) {
        DestroyTargets(victims);
        return Complete();
    }
    // The player outlives the stage.
    StartRoutine(Player::Current(), DestroyLater(victims, UsePuffEffect, this));
    if (!WaitForAnimation) Complete();
}

TutorialActionDestroy::Victims TutorialActionDestroy::Choose() {
    Victims victims{LivingTargets(), LivingUITargets()};
    std::erase_if(victims.objects, [](const Ref<SceneObject>& object) {
        return object->GetComponent<RectangleNode>() != nullptr;
    });
    if (!FirstTargetOnly) return victims;
    if (!victims.entities.empty()) {
        victims.entities.resize(1);
        victims.objects.clear();
    } else if (!victims.objects.empty()) {
        victims.objects.resize(1);
    }
    return victims;
}

void TutorialActionDestroy::DestroyTargets(const Victims& victims) {
    for (const Ref<EntityBase>& entity : victims.entities) {
        if (entity) entity->Destroy(false, true);
    }
    for (const Ref<SceneObject>& object : victims.objects) ::Destroy(object);
}

Routine TutorialActionDestroy::DestroyLater(Victims victims, bool usePuff, Ref<TutorialActionDestroy> stage) {
    co_await NextFrame();
    std::vector<Ref<SceneObject>> shrinking;
    for (const Ref<EntityBase>& entity : victims.entities) {
        if (entity) shrinking.emplace_back(entity->ViewGameObject());
    }
    shrinking.insert(shrinking.end(), victims.objects.begin(), victims.objects.end());
    for (const Ref<SceneObject>& object : shrinking) {
        StartRoutine(Player::Current(), Shrink(object, usePuff));
        co_await Seconds(0.1);
    }
    co_await Seconds(0.4);
    DestroyTargets(victims);
    if (stage && stage->IsPlaying()) stage->Complete();
}

Routine TutorialActionDestroy::Shrink(Ref<SceneObject> object, bool usePuff) {
    co_await NextFrame();
    if (!object) co_return;
    Vector3 position = object->Position();
    Vector3 scale = object->LocalScale();
    float side = scale.x > 0 ? 1 : -1;
    TweenScaleMulti::Begin(object, 0.5f, scale,
                           {{side, 1, 1},
                            {1.2f * side, 0.9f, 1.2f},
                            {1.15f * side, 0.95f, 1.15f},
                            {1.1f * side, 1.1f, 1.1f},
                            {side, 1, 1},
                            {0, 0, 0}});
    if (!usePuff) co_return;
    co_await Seconds(0.5);
    ClickerObjectBase::PlayPuff(position, "Puff");
}
