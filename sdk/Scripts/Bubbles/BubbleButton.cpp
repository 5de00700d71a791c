#include "sdk/Scripts/Bubbles/BubbleButton.h"

#include "engine/scene/SceneObject.h"

void BubbleButton::OnTap() {
    if (onClick) {
        // The action may destroy this bubble, or give it another action.
        auto action = onClick;
        action();
        return;
    }
    // The building or plant that it belongs to.
    for (SceneObject* object = GetObject()->GetParent(); object; object = object->GetParent()) {
        std::vector<IClickable*> parts = object->GetComponents<IClickable>();
        for (IClickable* part : parts) part->OnTap();
        if (!parts.empty()) return;
    }
}
