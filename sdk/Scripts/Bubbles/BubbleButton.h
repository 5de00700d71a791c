#pragma once

#include <functional>

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/Bubbles/Bubble.h"
#include "sdk/Scripts/Game/IClickable.h"

// Can be tapped through its collider on the map, or through a widget in it. Without an action the tap goes to
// what the bubble belongs to.
class BubbleButton : public Bubble, public IPointerClick, public IClickable {
public:
    std::function<void()> onClick;

    void OnPointerClick(PointerEvent&) override { OnTap(); }
    void OnTap() override;
};
