#include "sdk/Scripts/Game/GraphicRaycasterEx.h"

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Game/GameCamera.h"

void GraphicRaycasterEx::Raycast(const PointerEvent& event, Results& results) {
    Results found;
    GraphicRaycaster::Raycast(event, found);
    if (found.empty()) return;
    OnRaycast(found, event);
    // The press still counts as one on the interface.
    if (found.empty() && GameCamera::instance()) found.push_back({GameCamera::instance()->GetObject(), this});
    results.insert(results.end(), found.begin(), found.end());
}
