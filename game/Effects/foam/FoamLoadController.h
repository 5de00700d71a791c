#pragma once

#include <vector>

#include "engine/scene/Component.h"

// The waves begin once the player's town is there.
class FoamLoadController : public Component {
public:
    std::vector<Ref<SceneObject>> waves;

    void Fields(FieldVisitor& fields) override;
    void Update() override;
};
