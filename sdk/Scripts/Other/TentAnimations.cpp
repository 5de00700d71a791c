#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Other/ObjectParticle.h"
#include "sdk/Scripts/Other/ShowEffects/AnimJumping.h"
#include "sdk/Scripts/Other/TentGenerator.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"

namespace {

constexpr const char* ribbonRoutine = "animateRibbon";
constexpr const char* idleRoutine = "animateIdle";

constexpr int beamCount = 3;
// Of the beams' fan, in degrees, and how far each may stray.
constexpr float range = 100;
constexpr float stray = 30;

// Of a piece in flight, about one axis.
float RandomSpin() {
    return Random::Range(-270.0f, 270.0f);
}

}  // namespace

// ---- Put down ----

void TentGenerator::OnConfirm(bool confirmed) {
    if (confirmed) StartRoutine(this, AnimateDrop());
}

Routine TentGenerator::AnimateDrop() {
    Ref<SceneObject> body = Trans3D;
    for (float time = 0; time < 1; time += 3 * Time::Delta()) {
        if (!body) co_return;
        float height = 0.5f * (0.8f - std::pow((time - 0.38f) * 1.497f, 3.0f));
        body->SetLocalPosition(bodyPlace + Vector3::Up() * height);
        co_await NextFrame();
    }
    if (!body) co_return;
    if (DustEffect) DustEffect->Play();
    GameCamera::SetCameraShake(1000, true, 0.3f);
    body->SetLocalPosition(bodyPlace);
    body->SetLocalScale({1, 1, 1});
    TweenScaleMulti::Begin(body, 0.5f, {1, 1, 1}, {{1.3f, 0.6f, 1.3f}, {0.9f, 1.2f, 0.9f}, {1, 1, 1}});
}

// ---- Ready to be opened ----

void TentGenerator::SetRibbonVisible(bool isVisible) {
    for (const Ref<SpriteRenderer>& part : ribbonParts) {
        if (part) part->GetObject()->SetActive(isVisible);
    }
    if (!GetObject()->IsActiveInScene()) return;
    StopRoutines(this, ribbonRoutine);
    StopIdle();
    if (!isVisible || !Trans3D) return;
    StartRoutine(this, AnimateRibbon(), ribbonRoutine);
    StartRoutine(this, AnimateIdle(), idleRoutine);
}

Routine TentGenerator::AnimateRibbon() {
    for (float time = 0;; time += Time::Delta()) {
        for (const Ref<SpriteRenderer>& part : ribbonParts) {
            if (part) part->color = Color::White().WithAlpha(std::min(time, 1.0f));
        }
        if (time >= 1) co_return;
        co_await NextFrame();
    }
}

void TentGenerator::StopIdle() {
    StopRoutines(this, idleRoutine);
    if (waitAnimationFinished) return;
    waitAnimationFinished = true;
    if (Trans3D) Trans3D->SetLocalPosition(bodyPlace);
}

Routine TentGenerator::AnimateIdle() {
    while (true) {
        waitAnimationFinished = false;
        if (Random::Range(1, 3) == 1) {
            TweenScaleMulti::Begin(
                Trans3D, 1, {1, 1, 1},
                {{1, 1, 1}, {0.98f, 1.1f, 0.98f}, {0.97f, 1.12f, 0.97f}, {1.02f, 0.93f, 1.02f}, {1, 1, 1}});
        } else {
            co_await AnimJumping::JumpOnce(Trans3D, Vector3::Up() * 0.8f, Vector3::One());
        }
        waitAnimationFinished = true;
        co_await Seconds(Random::Range(2.0f, 4.0f));
    }
}

// ---- Opened ----

void TentGenerator::AnimateOpen() {
    if (!isOpening) isOpening = bool(StartRoutine(this, Open()));
}

Routine TentGenerator::Open() {
    while (!waitAnimationFinished) co_await NextFrame();
    StopIdle();
    Ref<MeshRenderer> inside = Insides ? Insides->GetComponentInChildren<MeshRenderer>(true) : nullptr;
    Color insideColor = inside ? inside->color : Color::White();
    MakeBeams();
    for (float time = 0; time <= 1; time += Time::Delta()) {
        float growth = std::pow(time, 0.2f);
        if (Trans3D) Trans3D->SetLocalScale({1 + 0.2f * growth, 1 + 0.4f * growth, 1 + 0.2f * growth});
        if (inside) inside->color = Color::Lerp(insideColor, Color::White(), time);
        for (std::size_t i = 0; i < beams.size(); ++i) {
            // Each begins a quarter later than the one before it, and then grows on slowly.
            float phase = std::max(0.0f, time * (beamCount + 1) - float(i));
            float light = phase > 1 ? 1 + 0.1f * (phase - 1) : phase;
            float white = std::min(light, 1.0f);
            beams[i]->color = {white, white, white, 1};
            beams[i]->GetObject()->SetLocalScale({2 * light, 3 / (0.8f * white + 0.2f), 1});
        }
        co_await NextFrame();
    }
    RemoveBeams();
    ThrowApart();
    GameCamera::SetCameraShake(3000, true, 0.1f);
    GetObject()->SetParent(nullptr);
    if (owner) owner->Build();
    if (Insides) Destroy(Insides);
    co_await Flash();
    while (DustEffect && DustEffect->IsAlive()) co_await NextFrame();
    Destroy(GetObject());
}

void TentGenerator::MakeBeams() {
    if (!ShinePart) return;
    std::vector<float> angles;
    for (int i = beamCount - 1; i >= 0; --i) {
        angles.push_back(Random::Range(-stray, stray) + range / (beamCount - 1) * float(i) - range / 2);
    }
    Ref<Camera> camera = GameCamera::CameraActive();
    while (!angles.empty()) {
        float angle = Extensions::TakeRandom(angles);
        SceneObject* beam = ShinePart->GetObject()->Copy();
        beam->SetParent(GetObject(), Keep::Local);
        beam->SetLocalPosition({});
        Billboard::ApplyBillboardRotation(beam, camera, false, false, true);
        beam->SetLocalRotation(beam->LocalRotation() * Quaternion::Euler(0, 0, angle));
        beams.emplace_back(beam->GetComponent<SpriteRenderer>());
        beams.back()->color = Color::Black();
        beam->SetActive(true);
    }
}

void TentGenerator::RemoveBeams() {
    for (const Ref<SpriteRenderer>& beam : beams) {
        if (beam) Destroy(beam->GetObject());
    }
    beams.clear();
}

void TentGenerator::ThrowApart() {
    if (!Trans) return;
    Trans->SetLocalScale({1, 1, 1});
    for (const Ref<SceneObject>& part : parts) {
        if (!part) continue;
        part->SetParent(nullptr);
        if (auto own = part->GetComponent<ITentPart>()) {
            own->PlayDestroy(this);
            continue;
        }
        auto* flight = part->AddComponent<ObjectParticle>();
        flight->Life = Random::Range(1.3f, 2.0f);
        flight->AngleSpeed = {RandomSpin(), RandomSpin(), RandomSpin()};
        flight->Speed = (part->Position() - Trans->Position()) * 4 + Vector3::Up() * 9;
        flight->Gravity = Vector3::Up() * -10;
    }
}

Routine TentGenerator::Flash() {
    if (BoomEffect) BoomEffect->GetObject()->SetActive(true);
    if (Shine) Shine->GetObject()->SetActive(true);
    if (DustEffect) DustEffect->Play();
    for (float time = 1; time <= Maths::PI; time += Time::Delta()) {
        if (BoomEffect) {
            float size = 10 * std::log2(std::sqrt(time - 1) + 1);
            BoomEffect->GetObject()->SetLocalScale({size, size, size});
            BoomEffect->color = Color::White().WithAlpha(2 - 2 * (time - 1));
        }
        if (Shine) {
            SceneObject* shine = Shine->GetObject();
            shine->SetLocalScale(Vector3::One() * (4 * std::sin(time)));
            shine->SetLocalRotation(shine->LocalRotation() * Quaternion::Euler(0, 0, 30 * Time::Delta()));
        }
        co_await NextFrame();
    }
}
