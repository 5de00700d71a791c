#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/interface/GraphicRaycaster.h"

// The canvases' raycaster, whose finds may be taken away by whoever restricts the interface. The town doesn't
// get such a press either.
class GraphicRaycasterEx : public GraphicRaycaster {
public:
    using Results = std::vector<RaycastResult>;

    inline static Static<Event<Results&, const PointerEvent&>> OnRaycast;

    void Raycast(const PointerEvent& event, Results& results) override;
};
