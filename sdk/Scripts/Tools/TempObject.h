#pragma once

#include "engine/scene/Component.h"

// Leaves its object when that has no parent.
class TempObject : public Component {
public:
    void OnEnabled() override;
};
