#pragma once

#include "sdk/Scripts/Bubbles/Bubble.h"

class Image;

class ProgressBubble : public Bubble {
public:
    Ref<Image> progress;

    void Fields(FieldVisitor& fields) override;
    // From 0 to 1.
    void Set(float value);
    float curPorgress() const;
};
