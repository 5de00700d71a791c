#include "game/Scripts/Mine/UIMineToolAnimation.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Easing.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/UIMine.h"

void UIMineToolAnimation::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Anim", Anim)("BlockDestructionEffect", BlockDestructionEffect);
}

void UIMineToolAnimation::OnWake() {
    if (!Anim) Anim = GetObject()->GetComponentInChildren<Animator>(true);
}

void UIMineToolAnimation::OnDisabled() {
    if (isAnimated) Destroy(GetObject());
}

Routine UIMineToolAnimation::PlayAnimation(Ref<UIMine> window, EntityMine::SharedTile target,
                                           const EntityMineSettings::Tool* tool, EntityMine::TileList tiles) {
    if (!tool->ToolPrefab) co_return;
    SceneObject* object = tool->ToolPrefab->GetObject()->Copy(window->OresLayout);
    object->SetLocalPosition(window->GetGridPosition(target->X, target->Y));
    auto animation = object->GetComponent<UIMineToolAnimation>();
    animation->Owner = window;
    co_await animation->PlayAnimation(tiles);
}

Routine UIMineToolAnimation::PlayAnimation(EntityMine::TileList tiles) {
    isAnimated = true;
    co_await NextFrame();
    co_await Seconds(Anim->StateTimeLeft());
    Pool* particles = Pools::Get("particles");
    for (const EntityMine::SharedTile& tile : tiles) {
        SceneObject* effect = particles->Spawn(BlockDestructionEffect->GetObject());
        Owner->PlaceEffect(effect, Owner->GetGridPosition(tile->X, tile->Y));
        auto particle = effect->GetComponent<ParticleEffect>();
        particle->Play();
        particles->Despawn(effect, particle->duration);
    }
    StartRoutine(this, DoDestroy());
}

Routine UIMineToolAnimation::DoDestroy() {
    Vector3 scale = GetObject()->LocalScale();
    for (float time = 0; time < 1; time += 3 * Time::Delta()) {
        GetObject()->SetLocalScale(scale * Easing::easeInOutCirc(1, 0, time));
        co_await NextFrame();
    }
    Destroy(GetObject());
}
