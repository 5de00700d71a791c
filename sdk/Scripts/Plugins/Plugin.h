#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Config/CurrentBundle.h"

// Takes its object away in builds for other stores than those listed.
class Plugin : public Component {
public:
    std::vector<PlatformType> platforms;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
