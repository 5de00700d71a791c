#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

namespace Extensions {
enum class ProducerType;
}

class ItemData;

// Adds to the targets where the player gets an item from.
class TutorialActionFindTargets : public TutorialAction {
public:
    const ItemData* Item = nullptr;
    // Everything but what can be cleared away.
    Extensions::ProducerType Types = Extensions::ProducerType(175);

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
