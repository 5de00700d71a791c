#include "sdk/Scripts/Other/ShowEffects/BatchReplacer.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Other/ShowEffects/PopOnEnable.h"

namespace {

const PopOnEnable::Sizes shrinkSizes{{1, 1}, {0.9f, 1.1f}, {0.7f, 1.2f}, {0, 0}};

}  // namespace

void BatchReplacer::Fields(FieldVisitor& fields) {
    BatchAnimatorBase::Fields(fields);
    fields("Source", Source)("Target", Target)("Time", Time)("PausePer", PausePer);
}

void BatchReplacer::OnWake() {
    if (!Source || !Target) return;
    std::vector<Ref<SceneObject>> left(Target->Children().begin(), Target->Children().end());
    for (const Ref<SceneObject>& old : Source->Children()) {
        auto successor = std::ranges::find_if(left, [&](const Ref<SceneObject>& piece) {
            return (piece->Position() - old->Position()).SquaredLength() < 0.02f;
        });
        if (successor == left.end()) {
            Steps.push_back({StepKind::Disable, old, nullptr});
        } else {
            Steps.push_back({StepKind::Replace, old, *successor});
            left.erase(successor);
        }
    }
    for (const Ref<SceneObject>& piece : left) Steps.push_back({StepKind::Enable, piece, nullptr});
}

void BatchReplacer::OnEnabled() {
    if (!Source || !Target) return;
    for (SceneObject* parent : {Source.Get(), Target.Get()}) {
        parent->SetActive(true);
        for (const Ref<SceneObject>& piece : parent->Children()) {
            piece->SetActive(parent == Source);
            piece->SetLocalScale(Vector3::One());
        }
    }
}

Routine BatchReplacer::ReplaceAll() {
    int counted = 0;
    for (const Step& step : Steps) {
        if (step.Kind == StepKind::Replace) {
            step.TargetA->SetActive(false);
            step.TargetB->SetActive(true);
            continue;
        }
        if (step.Kind == StepKind::Disable) {
            Ref tween = PopOnEnable::DoScaling(step.TargetA, 0.5f, shrinkSizes);
            tween->onFinished.Add(tween.Get(), [tween] { tween->GetObject()->SetActive(false); });
        } else {
            step.TargetA->SetActive(true);
            PopOnEnable::DoScaling(step.TargetA, PopOnEnable::popTime, PopOnEnable::popSizes);
            Audio::Play("pop");
        }
        if (++counted % PausePer == 0) co_await Seconds(Time);
    }
}
