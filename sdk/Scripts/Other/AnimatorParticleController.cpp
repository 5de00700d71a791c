#include "sdk/Scripts/Other/AnimatorParticleController.h"

#include "engine/base/Fields.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"

void AnimatorParticleController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Target", Target);
    fields.Method("Play", this, &AnimatorParticleController::Play);
    fields.Method("Stop", this, &AnimatorParticleController::Stop);
}

void AnimatorParticleController::OnWake() {
    if (!Target) Target = GetObject()->GetComponentInChildren<ParticleEffect>(true);
}

void AnimatorParticleController::Play() {
    if (Target) Target->Play();
}
void AnimatorParticleController::Stop() {
    if (Target) Target->Stop();
}
