#pragma once

#include <functional>

#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"

class BubbleGroup;

// One small picture over an object of the town. Bubbles makes them, a group lays them out.
class Bubble : public Component {
public:
    // None until it is in a group.
    Ref<BubbleGroup> Owner;

    // Tells the bubble where on the group's arc it stands, in degrees from the top.
    virtual void SetRotation(float) {}
};

// Can be tapped through its collider on the map, or through a widget in it. Without an action the tap goes to
// what the bubble belongs to.
class BubbleButton : public Bubble, public IPointerClick, public IClickable {
public:
    std::function<void()> onClick;

    void OnPointerClick(PointerEvent&) override { OnTap(); }
    void OnTap() override;
};
