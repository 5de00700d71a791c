#pragma once

#include <vector>

#include "sdk/Scripts/Units/UnitPath.h"
#include "sdk/Scripts/Units/UnitPathPosition.h"

class UnitPathMono : public Component {
public:
    UnitPath Path;
    // Where the animals of a yard idle.
    std::vector<Ref<UnitPathPosition>> DefaultPositions;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override { Path.Convert(); }
};
