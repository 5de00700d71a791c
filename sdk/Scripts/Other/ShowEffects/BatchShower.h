#pragma once

#include "engine/base/Event.h"
#include "sdk/Scripts/Other/ShowEffects/BatchAnimatorBase.h"

// Its objects pop into view, a few at a time.
class BatchShower : public BatchAnimatorBase {
public:
    Event<BatchShower*> OnFinish;
    // Its direct children when none are given.
    std::vector<Ref<SceneObject>> Targets;
    // Between two groups of so many.
    float Time = 0.2f;
    int PausePer = 5;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    RoutineHandle Show() override { return StartRoutine(this, ShowAll()); }
    std::vector<Ref<SceneObject>> GetTargets() const override { return Targets; }

private:
    Routine ShowAll();
};
