#pragma once

#include <string>

#include "sdk/Scripts/Bubbles/Bubble.h"

class Label;

class TextBubble : public Bubble {
public:
    Ref<Label> textMesh;

    // 0.25 is "+25%".
    static std::string BonusText(float bonus);

    void Fields(FieldVisitor& fields) override;
    void Set(float bonus) { Set(BonusText(bonus)); }
    void Set(const std::string& text);
};
