#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Foam;

// Rolls foam in and out like a wave.
class FoamController : public Component {
public:
    float amplitude = 1;
    float speed = 1;
    float offset = 0;
    // Those below it when none are given.
    std::vector<Ref<Foam>> myFoams;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override { UpdateWaves(); }

private:
    void UpdateWaves();

    float currenMove = 0;
};
