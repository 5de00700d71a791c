#include "sdk/Scripts/Bubbles/Bubble.h"

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Map/MapObject.h"

void BubbleButton::OnTap() {
    if (onClick) {
        // The action may destroy this bubble, or give it another action.
        auto action = onClick;
        action();
        return;
    }
    auto building = GetObject()->GetComponentInParent<MapObject>();
    if (!building) return;
    for (IClickable* part : building->GetObject()->GetComponents<IClickable>()) part->OnTap();
}
