#pragma once

#include <vector>

#include "engine/scene/Component.h"

class GraphicRaycaster;
struct PointerEvent;

struct RaycastResult {
    Ref<SceneObject> object;
    Ref<GraphicRaycaster> raycaster;
};

// Finds what a pointer touches in the canvas on its object. A canvas without one does as well; a disabled one
// keeps pointers away from its canvas.
class GraphicRaycaster : public Component {
public:
    // Adds the widgets that catch pointers at the event's position, the topmost first.
    virtual void Raycast(const PointerEvent& event, std::vector<RaycastResult>& results);
};
