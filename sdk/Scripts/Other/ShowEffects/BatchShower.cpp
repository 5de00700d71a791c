#include "sdk/Scripts/Other/ShowEffects/BatchShower.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Other/ShowEffects/PopOnEnable.h"

void BatchShower::Fields(FieldVisitor& fields) {
    BatchAnimatorBase::Fields(fields);
    fields("Targets", Targets)("Time", Time)("PausePer", PausePer);
}

void BatchShower::OnWake() {
    if (Targets.empty()) Targets.assign(GetObject()->Children().begin(), GetObject()->Children().end());
}

void BatchShower::OnEnabled() {
    for (const Ref<SceneObject>& target : Targets) target->SetActive(false);
}

Routine BatchShower::ShowAll() {
    int shown = 0;
    for (const Ref<SceneObject>& target : Targets) {
        target->SetActive(true);
        PopOnEnable::DoScaling(target, PopOnEnable::popTime, PopOnEnable::popSizes);
        Audio::Play("pop");
        if (++shown % PausePer == 0) co_await Seconds(Time);
    }
    OnFinish(this);
}
