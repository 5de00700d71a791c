#pragma once

#include <vector>

#include "sdk/Scripts/Other/TentGenerator.h"

class BalloonController;

// A bunch of balloons on a tent, which come loose when it bursts open.
class BallooonsController : public Component, public TentGenerator::ITentPart {
public:
    std::vector<Ref<BalloonController>> Balloons;

    void Fields(FieldVisitor& fields) override;
    void PlayDestroy(TentGenerator* owner) override;
};
