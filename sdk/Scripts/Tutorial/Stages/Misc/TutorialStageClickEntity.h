#pragma once

#include <vector>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class ComponentMapObjectData;

// Waits for a tap on any of the targets.
class TutorialStageClickEntity : public TutorialCondition {
public:
    // The tap has no other effect.
    bool HighPriority = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    bool OnFirstSelect(bool isOwnTown);
    void OnSelect(bool) { Complete(); }

    std::vector<Ref<ComponentMapObjectData>> SubscribedTo;
};
