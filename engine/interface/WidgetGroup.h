#pragma once

#include "engine/base/Time.h"
#include "engine/scene/Component.h"

class SceneObject;

// What holds for everything below its object.
class WidgetGroup : public Component {
public:
    float alpha = 1;
    bool usable = true;
    // What is pressed before this moment isn't clicked, but can be dragged.
    double clickableFrom = 0;
    // The same for what takes something from the player.
    double payableFrom = 0;
    bool catchesPointer = true;

    void Fields(FieldVisitor& fields) override;
    // Somebody who opens a window knows where to tap next, but his double click meant what was there before.
    static constexpr double doubleClickSeconds = 0.35;
    // What a tap would cost wants to be read first.
    static constexpr double readingSeconds = 1;
    // Who taps again to be sure doesn't expect that the button has come to mean something else.
    static constexpr double surpriseSeconds = 1.5;

    void IgnoreQuickTap(double seconds) { clickableFrom = Time::Now() + seconds; }

    // As the groups on the object and above it say.
    static bool IsUsable(const SceneObject* object);
    static bool IsClickable(const SceneObject* object);
};
