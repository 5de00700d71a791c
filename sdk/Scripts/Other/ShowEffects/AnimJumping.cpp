#include "sdk/Scripts/Other/ShowEffects/AnimJumping.h"

#include <cmath>
#include <numbers>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"

namespace {

bool IsPlaying(const Ref<TweenScaleMulti>& tween) {
    return tween && tween->IsEnabled();
}

// Wherever a hop ends, also in the air when the object is hidden, the object is back on the ground.
struct Hop {
    Ref<SceneObject> object;
    Vector3 ground = object->LocalPosition();

    explicit Hop(const Ref<SceneObject>& object) : object(object) {}
    Hop(const Hop&) = delete;
    Hop& operator=(const Hop&) = delete;
    ~Hop() {
        if (object) object->SetLocalPosition(ground);
    }
};

}  // namespace

void AnimJumping::Fields(FieldVisitor& fields) {
    PopOnEnable::Fields(fields);
    fields("JumpHeight", JumpHeight)("JumpInLocalSpace", JumpInLocalSpace);
}

void AnimJumping::OnWake() {
    PopOnEnable::OnWake();
    baseScale = TransformTarget->LocalScale();
}

void AnimJumping::OnEnabled() {
    TransformTarget->SetLocalScale(baseScale);
    PopOnEnable::OnEnabled();
    Jump();
}

void AnimJumping::Jump() {
    Vector3 up = JumpInLocalSpace ? TransformTarget->Rotation() * Vector3::Up() : Vector3::Up();
    StartRoutine(this, JumpAnimation(TransformTarget, up * JumpHeight, true));
}

Routine AnimJumping::JumpAnimation(Ref<SceneObject> obj, Vector3 jumpOffset, bool isLooped) {
    co_await Seconds(Random::Range(0.1f, 2.0f));
    // It may still be popping up.
    while (IsPlaying(obj->GetComponent<TweenScaleMulti>())) co_await NextFrame();
    Vector3 scale = obj->LocalScale();
    do {
        co_await JumpOnce(obj, jumpOffset, scale);
        if (isLooped) co_await Seconds(Random::Range(1.0f, 4.0f));
    } while (isLooped);
}

Routine AnimJumping::JumpOnce(Ref<SceneObject> obj, Vector3 jumpOffset, Vector3 scale) {
    Ref crouch = TweenScaleMulti::Begin(obj, 0.15f, scale, {{1, 1, 1}, {1.05f, 0.95f, 1.05f}});
    while (IsPlaying(crouch)) co_await NextFrame();

    TweenScaleMulti::Begin(obj, 0.3f, scale,
                           {{1.05f, 0.95f, 1.05f}, {0.9f, 1.15f, 0.9f}, {0.95f, 1.1f, 0.95f}});
    {
        Hop hop(obj);
        for (float time = 0; time <= 1; time += Time::Delta() * 1.5f) {
            obj->SetLocalPosition(hop.ground + jumpOffset * std::sin(std::numbers::pi_v<float> * time));
            co_await NextFrame();
        }
    }

    Ref landing = TweenScaleMulti::Begin(
        obj, 0.6f, scale, {{1.05f, 0.95f, 1.05f}, {1.09f, 0.88f, 1.09f}, {0.98f, 1.05f, 0.98f}, {1, 1, 1}});
    while (IsPlaying(landing)) co_await NextFrame();
}
