#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Covers the screen while what is behind it is swapped. Its object is active only meanwhile.
class ScreenTransition : public Component {
public:
    using EventHandler = std::function<void()>;

    // False while the screen is being covered, true once it clears.
    bool done = false;

    void OnWake() override;
    void StartTransition(EventHandler onSwap);

protected:
    virtual Routine TransitionRoutine(EventHandler onSwap) = 0;
};
