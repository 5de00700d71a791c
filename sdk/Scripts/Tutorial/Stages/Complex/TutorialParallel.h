#pragma once

#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

// Groups that play side by side.
class TutorialParallel : public TutorialBranch<TutorialPrefab> {
public:
    // It is over with the first of them, not with the last.
    bool AnyIsFine = false;

    void Fields(FieldVisitor& fields) override;

    TutorialStage* currentStage() const override { return nullptr; }
    void StateChange(TutorialStage*) override {}
    void TryContinue() override;

protected:
    void Begin() override;
    void End() override;
};
