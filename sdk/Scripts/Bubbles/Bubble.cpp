#include "sdk/Scripts/Bubbles/Bubble.h"

#include "engine/base/Log.h"

void BubbleButton::OnTap() {
    if (onClick) {
        // The action may destroy this bubble, or give it another action.
        auto action = onClick;
        action();
        return;
    }
    Pending("MapObject::OnTap");
}
