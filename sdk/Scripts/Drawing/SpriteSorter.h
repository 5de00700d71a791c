#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class SpriteRenderer;

// Orders sprites by their distance along the view, ten times a second. Nearer ones are drawn over others.
class SpriteSorter : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    // Along it, a unit of depth is a thousand steps of order.
    static Vector3 TowardsCamera();

private:
    void Collect();
    Routine Sort();
    RoutineHandle sortingRoutine;
    std::vector<Ref<SpriteRenderer>> Renderers;
    // As of the last look at the children.
    std::uint32_t seenTree = 0;
};
