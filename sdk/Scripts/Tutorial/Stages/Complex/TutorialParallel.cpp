#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialParallel.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Tools/Events.h"

void TutorialParallel::Fields(FieldVisitor& fields) {
    TutorialBranch::Fields(fields);
    fields("AnyIsFine", AnyIsFine);
}

void TutorialParallel::Begin() {
    OnStartEvent(this);
    if (Stages.empty()) return Complete();
    // One of an earlier run would count as over before it began.
    for (const Ref<TutorialPrefab>& group : Stages) group->ResetComplete();
    for (std::size_t i = 0; i < Stages.size() && !IsComplete(); ++i) Stages[i]->StageBegin();
}

void TutorialParallel::TryContinue() {
    if (!IsPlaying()) return;
    auto isComplete = [](const Ref<TutorialPrefab>& group) { return group->IsComplete(); };
    bool isOver =
        AnyIsFine ? std::ranges::any_of(Stages, isComplete) : std::ranges::all_of(Stages, isComplete);
    if (isOver) Complete();
}

void TutorialParallel::End() {
    ReleaseCamera();
    for (const Ref<TutorialPrefab>& group : Stages) {
        if (group->IsPlaying()) group->StageEnd();
    }
    Extensions::Tell(OnStopEvent, this);
}
