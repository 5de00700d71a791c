#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Other/TentGenerator.h"

class LineRenderer;

// One balloon of a bunch on a tent. When the tent bursts open it flies off, and its string goes with it.
class BalloonController : public Component, public TentGenerator::ITentPart {
public:
    // The string; the first line below when none is given.
    Ref<LineRenderer> Rnd;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void PlayDestroy(TentGenerator* owner) override;

private:
    Routine ShrinkString();
};
