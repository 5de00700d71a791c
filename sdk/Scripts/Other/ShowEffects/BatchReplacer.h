#pragma once

#include "sdk/Scripts/Other/ShowEffects/BatchAnimatorBase.h"

// Old pieces go and new ones come, a few at a time. A new piece that stands where an old one did takes its
// place at once.
class BatchReplacer : public BatchAnimatorBase {
public:
    enum class StepKind { Disable, Enable, Replace };
    struct Step {
        StepKind Kind;
        Ref<SceneObject> TargetA;
        // What takes its place.
        Ref<SceneObject> TargetB;
    };

    // Whose children the pieces are.
    Ref<SceneObject> Source;
    Ref<SceneObject> Target;
    // Between two groups of so many.
    float Time = 0.2f;
    int PausePer = 5;
    std::vector<Step> Steps;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    RoutineHandle Show() override { return StartRoutine(this, ReplaceAll()); }

private:
    Routine ReplaceAll();
};
