#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"

// Hands taps on its object to whoever put a function here.
class OnTapListener : public Component, public IClickable {
public:
    std::function<void()> onTap;
    void OnTap() override {
        if (onTap) onTap();
    }
};
