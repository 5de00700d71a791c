#include "sdk/Scripts/Drawing/SmallScripts.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"

void PlayAnimState::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Anim", Anim)("Animations", Animations)("CurrentClipIndex", CurrentClipIndex);
}

void PlayAnimState::Update() {
    if (CurrentClipIndex < 0 || Animations.empty() || !Anim) return;
    int clip = RoundEven(CurrentClipIndex);
    if (clip == previousClip) return;
    previousClip = clip;
    Anim->Play(Animations[std::size_t(std::clamp(clip, 0, int(Animations.size()) - 1))]);
}

void RandomOffset::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("MaxOffset", MaxOffset);
}

void RandomOffset::OnWake() {
    auto draw = [](float most) { return Random::Range(-most, most); };
    float x = draw(MaxOffset.x), y = draw(MaxOffset.y), z = draw(MaxOffset.z);
    GetObject()->SetPosition(GetObject()->Position() + Vector3(x, y, z));
    Destroy(this);
}

void DepthOffset::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Value", Value).Method("Apply", this, &DepthOffset::Apply);
}

void DepthOffset::Apply() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    Vector3 forward = camera->GetObject()->Rotation() * Vector3(0, 0, 1);
    GetObject()->SetPosition(GetObject()->Position() + forward * Value);
}

void TargetLineRenderer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Target", Target);
}

void TargetLineRenderer::OnWake() {
    rnd = GetComponent<LineRenderer>();
    if (!rnd) return;
    rnd->inWorldSpace = true;
    rnd->points.resize(2);
}

void TargetLineRenderer::Update() {
    if (!Target || !rnd) return;
    rnd->points = {GetObject()->Position(), Target->Position()};
}
