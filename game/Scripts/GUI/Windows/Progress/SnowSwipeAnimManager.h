#pragma once

#include "engine/scene/Component.h"

class Label;

// The storage's counter in an animation that shows how snow is cleared.
class SnowSwipeAnimManager : public Component {
public:
    Ref<Label> storageCount;

    void Fields(FieldVisitor& fields) override;
    void InitCount();
    void IncrementCount();
    void IncrementMultCount();
};
