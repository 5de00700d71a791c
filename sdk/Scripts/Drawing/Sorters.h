#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class SortingGroup;
class SpriteRenderer;

// Orders sprites by their distance along the view, ten times a second. Nearer ones are drawn over others.
class SpriteSorter : public Component {
public:
    std::vector<Ref<SpriteRenderer>> Renderers;
    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Collect();
    Routine Sort();
    RoutineHandle sortingRoutine;
    // As of the last look at the children.
    std::uint32_t seenTree = 0;
};

// Does the same for the sorting groups of its children, and has a group of its own as long as they have any.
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
