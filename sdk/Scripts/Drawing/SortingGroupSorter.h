#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class SortingGroup;

// Orders the sorting groups of its children as SpriteSorter does sprites, and has a group of its own as long
// as they have any.
class SortingGroupSorter : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Scan();
    Routine Sort();
    RoutineHandle sortingRoutine;
    std::uint32_t seenTree = 0;
    std::vector<Ref<SortingGroup>> childGroups;
};
