#pragma once

#include "engine/scene/Component.h"

class Label;

// Keeps a text in capitals.
class TextToUpper : public Component {
public:
    Ref<Label> text;
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};
