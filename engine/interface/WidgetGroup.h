#pragma once

#include "engine/scene/Component.h"

// What holds for everything below its object.
class WidgetGroup : public Component {
public:
    float alpha = 1;
    bool usable = true;
    // What is pressed before this moment isn't clicked, but can be dragged.
    double clickableFrom = 0;
    bool catchesPointer = true;

    void Fields(FieldVisitor& fields) override;
    // For what has just come: the second tap of a double tap was meant for what was there before.
    void IgnoreQuickTap();

    // As the groups on the object and above it say.
    static bool IsUsable(const SceneObject* object);
    static bool IsClickable(const SceneObject* object);
};
