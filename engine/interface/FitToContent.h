#pragma once

#include "engine/scene/Component.h"

// Makes its rectangle as large as its text, picture or group of children wishes.
class FitToContent : public Component {
public:
    bool horizontal = false;
    bool vertical = false;

    void Fields(FieldVisitor& fields) override;
};
