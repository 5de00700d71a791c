#include "engine/interface/GraphicRaycaster.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/SceneObject.h"

void GraphicRaycaster::Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) {
    auto canvas = GetComponent<Canvas>();
    if (!canvas) return;
    std::vector<SceneObject*> found;
    canvas->FindWidgets(event.position, found);
    for (SceneObject* object : found) results.push_back({object, this});
}
